#include "support/Windowed.h"
#include "ui/Stars.h"
#include "ui/UITabMenus.h"

namespace {

using SmallItems = Windowed;

TEST_F(SmallItems, ATapOnTheThirdStarIsThreeStars) {
    auto stars = UIItemBase::Create<UIStarFive>(UIRoot::Instance().SafeLayer(UILayer::Main));
    std::vector<int> told;
    stars->onClickCallback = [&](int count) { told.push_back(count); };
    Wait(0.1f);
    Tap(*stars->star[2]);
    Wait(0.1f);
    EXPECT_THAT(told, testing::ElementsAre(3));
    EXPECT_EQ(stars->star[0]->colour, stars->star[2]->colour);
    EXPECT_NE(stars->star[2]->colour, stars->star[3]->colour);
}

TEST_F(SmallItems, TabsTellWhichOfThemIsChosen) {
    Put("UITabMenus", R"({ is: ["UITabMenus", "Row", "ToggleGroup"], height: 96, children: [
        { is: "Toggle", looks: "tab", text: "All", on: true }, { is: "Toggle", looks: "tab", text: "Hot" },
        { is: "Toggle", looks: "tab", text: "Own" } ] })");
    auto tabs = UIItemBase::Create<UITabMenus>(UIRoot::Instance().SafeLayer(UILayer::Main));
    std::vector<int> told;
    tabs->onToggleChange = [&](int tab) { told.push_back(tab); };
    Wait(0.1f);
    for (int tab : {1, 1, 0}) {
        Tap(*tabs->GetToggle(tab));
        Wait(0.1f);
    }
    tabs->ChangeTab(2);
    tabs->ChangeTab(7);
    EXPECT_THAT(told, testing::ElementsAre(1, 0, 2));
    EXPECT_EQ("", log);
}

} // namespace
