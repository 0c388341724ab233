#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/PodiumBall.h"
#include "ui/Stars.h"
#include "ui/WindowBase.h"

/// Asks how the game is liked. Whatever the answer, there is a thank-you, and no other question on that day.
class RateUsWnd final : public WindowBase<RateUsWnd, WindowKind::Box> {
public:
    Ref<PodiumBall> ball;
    Ref<UIStarFive> stars;
    Ref<Text> title, hint;
    Ref<Button> btnOk, btnNo;
    Ref<SceneObject> cheer;
    FIELDS(ball, stars, title, hint, btnOk, btnNo, cheer)

    /// Whether home asks by itself: after good runs, twice a day at most, and never when the player has just arrived.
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
