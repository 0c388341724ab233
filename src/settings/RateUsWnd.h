#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/PodiumBall.h"
#include "ui/Stars.h"
#include "ui/WindowBase.h"

/// Asks how the player likes the game. After a rating, the window doesn't open by itself again that day.
class RateUsWnd final : public WindowBase<RateUsWnd, WindowKind::Box> {
public:
    Ref<PodiumBall> ball;
    Ref<UIStarFive> stars;
    Ref<Text> title, hint;
    Ref<Button> btnOk, btnNo;
    Ref<SceneObject> cheer;
    FIELDS(ball, stars, title, hint, btnOk, btnNo, cheer)

    /// True if the home screen should ask now: only after good runs, and twice a day at most.
    static bool IsDue();

protected:
    void OnOpen() override;
    void ShowSample() override;

private:
    void Choose(int count);
    void Submit();
    void Decline();
    void Thank();

    int chosen = 0;
};
