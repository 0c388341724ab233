#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "engine/ui/Progress.h"
#include "services/AnalyticHelper.h"
#include "services/Video.h"
#include "ui/WindowBase.h"

/// A ring of the workshop that empties in a second. Then comes a break that gives nothing.
class InterstitialWaitingWnd final : public WindowBase<InterstitialWaitingWnd, WindowKind::Hint> {
public:
    Ref<Progress> fillImage;
    FIELDS(fillImage)

protected:
    void OnOpen() override {
        CanvasLayer = UILayer::Guide;
        fillImage->value = 1;
        AnalyticHelper::SendEvent("show_InterstitialWaitingWnd");
    }
    void OnFrame() override {
        fillImage->value -= Time::delta;
        if (fillImage->value > 0) return;
        Close();
        Video::Ask(UIRoot::Instance(), RewardAdType::ShowInts, "break without a reward",
                   {.pay = [] {}, .failed = [](std::string_view) {}});
    }
};
REGISTER(InterstitialWaitingWnd)
