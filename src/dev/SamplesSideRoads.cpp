/*
 * Fills two windows with fixed numbers: an offer to triple a reward, and a host window for the
 * panel with time and count. ShowSample writes the values straight into the referenced parts, and
 * no button gets a handler.
 */
#include "content/Localize.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "ui/NumberText.h"
#include "ui/WindowBase.h"

// Stand in for the other ways to play, until these are written.

namespace {

class ThreeGemWnd final : public WindowBase<ThreeGemWnd, WindowKind::Cover> {
public:
    Ref<NumberText> amount;
    Ref<Image> from;
    Ref<Button> btnTriple, btnDecline;
    FIELDS(amount, from, btnTriple, btnDecline)

protected:
    void OnOpen() override {
        CanvasLayer = UILayer::Popup;
        WinStyle = ShowResources;
    }
    void ShowSample() override {
        amount->value = 42;
        // Three times the 42 shown as the amount. The numbers are written separately, so they have
        // to change together.
        btnTriple->text = Localize::Name("triple_to", 126);
        btnDecline->text = Localize::Name("take", 42);
    }
};
SAMPLE(ThreeGemWnd)

/// What stands over the diamond rain.
class BonusPanel final : public UIItemBase {
public:
    Ref<Progress> time;
    Ref<Text> BonusTime;
    Ref<NumberText> bonusCount;
    Ref<Button> btnGoldReturn;
    FIELDS(time, BonusTime, bonusCount, btnGoldReturn)
};
SAMPLE(BonusPanel)

class BonusSample final : public WindowBase<BonusSample> {
public:
    // BonusPanel does not fill itself; this window does it from outside.
    Ref<BonusPanel> panel;
    FIELDS(panel)

protected:
    void ShowSample() override {
        panel->time->value = 0.67f;
        panel->BonusTime->text = "5.4";
        panel->bonusCount->value = 23;
    }
};
SAMPLE(BonusSample)

} // namespace
