#include "content/Localize.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Progress.h"
#include "ui/InfiniteScroll.h"
#include "ui/NumberText.h"
#include "ui/WindowBase.h"

// Stand in for the other ways to play, until these are written.

namespace {

class ActivityCard final : public UIItemBase {
public:
    Ref<Image> picture, bestIcon;
    Ref<Text> title, info, bestText;
    Ref<SceneObject> best;
    Ref<Button> btnPlay;
    FIELDS(picture, bestIcon, title, info, bestText, best, btnPlay)

    void Show(const std::string& name, const std::string& result) {
        picture->sprite = Texture::Named("backdrops/side-" + name);
        title->text = "@side_" + name;
        info->text = "@side_" + name + "_info";
        best->SetActive(!result.empty());
        bestText->text = result;
    }
    /// Nothing to do here until tomorrow.
    void Rest() {
        btnPlay->SetActive(false);
        picture->object().Get<Group>()->alpha = 0.5f;
        bestIcon->icon = "check";
        bestIcon->colour = bestText->colour = Style::Colour("mint");
        Rect::Of(*best)->left = 40;
    }
};
SAMPLE(ActivityCard)

class ActivityWnd final : public WindowBase<ActivityWnd, WindowKind::Cover> {
public:
    Ref<InfiniteScroll> cards;
    Ref<Button> btnBack;
    FIELDS(cards, btnBack)

protected:
    void ShowSample() override {
        cards->Add<ActivityCard>([](ActivityCard& card) { card.Show("night", Localize::Name("side_way", 187)); });
        cards->Add<ActivityCard>([](ActivityCard& card) { card.Show("lanterns", "12,480"); });
        cards->Add<ActivityCard>([](ActivityCard& card) {
            card.Show("rain", "@side_rain_over");
            card.Rest();
        });
    }
};
SAMPLE(ActivityWnd)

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
