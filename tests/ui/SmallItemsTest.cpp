/*
 * Drives small interface items through real frames, with waits, taps and a calendar the tests set,
 * and compares what they report or show. Each test builds its item below the main layer, lets some
 * frames pass, acts, and waits again before checking, because the items react while frames run.
 * Results are collected in a vector or string, so one comparison covers both the values and their
 * order.
 */
#include "support/Windowed.h"
#include "ui/ComMarquee.h"
#include "ui/Stars.h"
#include "ui/UITabMenus.h"
#include "ui/UITimeView.h"

namespace {

using SmallItems = Windowed;

TEST_F(SmallItems, TappingTheThirdStarGivesThreeStars) {
    auto stars = UIItemBase::Create<UIStarFive>(UIRoot::Instance().SafeLayer(UILayer::Main));
    std::vector<int> reported;
    stars->onRated = [&](int count) { reported.push_back(count); };
    Wait(0.1f);
    Tap(*stars->star[2]);
    Wait(0.1f);
    EXPECT_THAT(reported, testing::ElementsAre(3));
    // Stars up to the tapped one share a colour, and the fourth must differ, which shows that the
    // row is filled and not just the tapped star.
    EXPECT_EQ(stars->star[0]->colour, stars->star[2]->colour);
    EXPECT_NE(stars->star[2]->colour, stars->star[3]->colour);
}

TEST_F(SmallItems, TabsReportWhichOneIsChosen) {
    Put("UITabMenus", R"({ is: ["UITabMenus", "Row", "ToggleGroup"], height: 96, children: [
        { is: "Toggle", looks: "tab", text: "All", on: true }, { is: "Toggle", looks: "tab", text: "Hot" },
        { is: "Toggle", looks: "tab", text: "Own" } ] })");
    auto tabs = UIItemBase::Create<UITabMenus>(UIRoot::Instance().SafeLayer(UILayer::Main));
    std::vector<int> reported;
    tabs->onToggleChange = [&](int tab) { reported.push_back(tab); };
    Wait(0.1f);
    // The first tab starts switched on. Tapping tab 1 twice reports it once, and tapping tab 0
    // reports the change back.
    for (int tab : {1, 1, 0}) {
        Tap(*tabs->GetToggle(tab));
        Wait(0.1f);
    }
    tabs->ChangeTab(2);
    // There are three tabs, so index 7 matches none of them. It must neither report a change nor
    // log anything.
    tabs->ChangeTab(7);
    EXPECT_THAT(reported, testing::ElementsAre(1, 0, 2));
    EXPECT_EQ("", log);
}

TEST_F(SmallItems, TheCountdownEndsWithTheFestival) {
    const auto now = Calendar::At(2026, 12, 20, 12);
    auto& view = SceneObject::New("left", UIRoot::Instance().SafeLayer(UILayer::Main))->Add<UITimeView>();
    view.localizationKey = "{0} {1}"; // unknown keys are shown as they are
    view.deadline = now + std::chrono::hours(53);
    std::string shown;
    // The deadline is 53 hours away, which is 2 days and 5 hours, so the first text is "2 5".
    // After 52 hours "0 1" remains, and from exactly 53 hours on the festival is over.
    for (int hours : {0, 1, 52, 53, 60}) {
        Calendar::Set(now + std::chrono::hours(hours));
        Wait(0.1f);
        shown += view.object().Get<Text>()->text + ", ";
    }
    EXPECT_EQ("2 5, 2 4, 0 1, @festival_over, @festival_over, ", shown);
}

TEST_F(SmallItems, FestivalItemsDisappearAfterTheFestival) {
    Calendar::Set(Calendar::At(2026, 12, 20));
    std::array<Ref<SceneObject>, 2> shown;
    for (const bool isRanking : {false, true}) {
        // The flag doubles as the index: the ordinary part is at 0 and the ranking part at 1,
        // which fixes the order of the digits below.
        shown[isRanking] = SceneObject::New("part", UIRoot::Instance().SafeLayer(UILayer::Main));
        shown[isRanking]->Add<TimeOverAutoDisable>().isRankOverTime = isRanking;
    }
    std::string active;
    for (const int day : {0, 8, 16}) {
        Calendar::Set(Calendar::At(2026, 12, 20) + std::chrono::hours(24 * day));
        Wait(0.1f);
        for (auto& one : shown) active += one->isActive() ? '1' : '0';
    }
    // Two digits per day: both parts are active on day 0, only the ranking part on day 8, and
    // neither on day 16.
    EXPECT_EQ("110100", active);
}

TEST_F(SmallItems, OnlyLongTextsSlideAndShowBothEnds) {
    auto& place = SceneObject::New("place", UIRoot::Instance().SafeLayer(UILayer::Main))->Add<ComMarquee>();
    place.rect().width = 300;
    auto& words = SceneObject::New("words", &place.object())->Add<Text>();
    for (const char* name : {"Moss", "The Very Long Way Home Along the Old Canal"}) {
        words.text = name;
        const float over = std::max(words.preferredWidth() - 300, 0.0f);
        // Both extremes start at 0, so a text that fits, whose `over` is 0, passes only if it
        // never moves. The 200 waits give a long text 20 seconds to reach both ends.
        float left = 0, right = 0;
        for (int i = 0; i < 200; ++i) {
            Wait(0.1f);
            left = std::min(left, words.object().position.x);
            right = std::max(right, words.object().position.x);
        }
        EXPECT_NEAR(-over / 2, left, 0.01f) << name;
        EXPECT_NEAR(over / 2, right, 0.01f) << name;
    }
}

} // namespace
