#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Progress.h"
#include "ui/WindowBase.h"

/// Offers a second chance after the last life, for five seconds, in whatever form. A short break gives it. Who opens it
/// during a run lets the ball fall.
class RevivePage : public Window {
public:
    Ref<Progress> countdownFill;
    Ref<SceneObject> ring;
    Ref<Button> btnContinue, giveUp;
    FIELDS(countdownFill, ring, btnContinue, giveUp)

protected:
    using Window::Window;

    void OnOpen() override;
    void OnFrame() override;
    void OnReturnClick() override;

    virtual void ShowSeconds(int /*left*/) {}
    void Revive();

    bool waits = false; ///< for something that leads on, or for the end of the break

private:
    void Count();
    void OnClickContinue();
    void OnClickGiveUp();

    static constexpr int countdown = 5; ///< seconds
    float mRemainTime = countdown;
    int shownSeconds = countdown + 1; ///< the first one is still to come
};
