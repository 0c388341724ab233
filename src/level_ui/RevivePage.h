#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Progress.h"
#include "ui/WindowBase.h"

/// Offers a revive for a few seconds after the last life is lost, in exchange for a video. The base of all revive
/// windows. Opening it during a run makes the ball fall.
class RevivePage : public Window {
public:
    Ref<Progress> countdownFill;
    Ref<SceneObject> ring;
    Ref<Button> btnContinue, btnGiveUp;
    FIELDS(countdownFill, ring, btnContinue, btnGiveUp)

protected:
    using Window::Window;

    void OnOpen() override;
    void OnFrame() override;
    void OnBack() override;

    virtual void ShowSeconds(int /*left*/) {}
    void Revive();

    float countdownSeconds = 5;
    bool isWaiting = false; ///< the countdown stops during a video or while another song loads

private:
    void CountDown();
    void OnClickContinue();
    void OnClickGiveUp();

    static constexpr int lastSilentSecond = 6; ///< only numbers below this are shown, each with a sound

    bool hasLeftVideo = false; ///< the player has closed a video early
    bool needsRing = true;     ///< the keyboard's ring hasn't appeared yet
    float passedSeconds = 0;
    int shownSeconds = lastSilentSecond; ///< the last number that was shown
};
