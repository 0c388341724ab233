#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Progress.h"
#include "ui/WindowBase.h"

/// Offers a second chance after the last life, for some seconds, in whatever form. A short break gives it. Who opens it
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

    float countdown = 5; ///< seconds; for a form that gives more
    bool waits = false;  ///< for something that leads on, or for the end of the break

private:
    void Count();
    void OnClickContinue();
    void OnClickGiveUp();

    bool hasLeft = false; ///< a break before its end
    float passed = 0;
    int shownSeconds = 100; ///< the first one is still to come
};
