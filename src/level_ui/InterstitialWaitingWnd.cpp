/*
 * Uses the fill of a progress bar as its own timer, draining it by each frame's seconds, and once
 * it is empty closes the window before asking for the interstitial.
 */
#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "engine/ui/Progress.h"
#include "services/AdsManager.h"
#include "services/EventLog.h"
#include "ui/WindowBase.h"

/// Counts down one second before an interstitial, so that players don't tap the interstitial by accident.
class InterstitialWaitingWnd final : public WindowBase<InterstitialWaitingWnd, WindowKind::Box> {
public:
    Ref<Progress> fillImage;
    FIELDS(fillImage)

protected:
    void OnOpen() override {
        layer = UILayer::Guide;
        fillImage->value = 1;
        EventLog::Add("show_InterstitialWaitingWnd");
    }
    void OnFrame() override {
        fillImage->value -= Time::delta;
        // The fill starts at 1, so frames of 0.25 seconds end the wait on the fourth.
        if (fillImage->value > 0) return;
        Close();
        AdsManager::ShowInterstitial();
    }
    void OnBack() override {}
};
REGISTER(InterstitialWaitingWnd)
const auto Windows::InterstitialWaitingWnd = ::InterstitialWaitingWnd::Name();
