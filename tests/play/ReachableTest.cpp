/*
 * Opens window templates over the home screen, taps the controls found in them and checks that a
 * window which appears this way has something that can be touched. The windows are dealt out over
 * a fixed number of groups, one for each test parameter. Show() brings the game back to the home
 * screen if necessary and opens a window afresh, so that one tap can't spoil the next; only the
 * names of controls are carried over from one opening to another.
 */
#include "core/Tutorial.h"
#include "engine/store/Files.h"
#include "flow/GameFlowManager.h"
#include "support/Play.h"

namespace {

constexpr int groups = 4;

/// Returns one group of the windows that can open over the home screen.
std::vector<std::string> WindowsOf(int group) {
    // These names lack "Wnd", so the search pattern below would miss them.
    std::vector<std::string> all{"HalloweenPop", "WeaponPop", "ADFreeRewardPanel"};
    for (auto& file : Files::List(Files::Assets("templates"), "*Wnd*.json")) all.push_back(file.stem());
    for (auto* other : {"MainUIWnd", "CheatWnd2", "LoadingWnd", "PrepareWnd", "ReviveWnd", "ReviveNewWnd", "InGameWnd",
                        "PauseWnd", "GuideWnd", "GuideNewWnd", "InGameTutorialWnd", "InGameMainWnd", "FinaleWnd",
                        "NightWnd", "LanternWnd", "DiamondRainWnd"})
        std::erase(all, other);
    std::vector<std::string> own;
    // Group 1 takes the names at 1, 5, 9 and so on, so each place in the list belongs to exactly
    // one group.
    for (size_t i = size_t(group); i < all.size(); i += groups) own.push_back(all[i]);
    return own;
}

struct Reachable : Play, testing::WithParamInterface<int> {
    void GoHome() {
        Start([] {
            Tutorial::Skip();
            Calendar::Set(Calendar::At(2026, 12, 10, 12)); // during the festival, every window can open
        });
    }
    /// Opens a window and returns the controls that can be touched, one for each name.
    std::map<std::string, Ref<Control>> Show(const std::string& window) {
        // An earlier tap may have led away from the home screen. The slow restart is done only
        // then.
        if (!WindowRegistry::Find("MainUIWnd") || GameFlowManager::IsLeaving()) GoHome();
        WindowRegistry::CloseAll({"MainUIWnd"});
        WindowRegistry::ShowSample(window);
        Wait(0.5f);
        std::map<std::string, Ref<Control>> buttons;
        // The first control of a name wins, so repeated rows of a list are tapped just once.
        for (auto& one : Play::Reachable()) buttons.try_emplace(one->object().name, one);
        return buttons;
    }
    static bool HasButtons(const Window& window) {
        return std::ranges::any_of(window.object().AllBelow<Control>(),
                                   [](auto& one) { return one->Takes(Pointer::Click) || one->Takes(Pointer::Press); });
    }
    static bool CanBeTouched(const Window& window) {
        return std::ranges::any_of(Play::Reachable(),
                                   [&](auto& one) { return one->object().template Above<Window>() == &window; });
    }
};

} // namespace

// The end of the range is excluded: the parameters are 0 to 3, which are the starting places in
// WindowsOf().
INSTANTIATE_TEST_SUITE_P(Group, Reachable, testing::Range(0, groups));

TEST_P(Reachable, EverythingAButtonOpensCanBeTouched) {
    GoHome();
    for (const auto& window : WindowsOf(GetParam()))
        for (const auto& [name, first] : Show(window)) {
            const auto buttons = Show(window);
            const auto button = buttons.find(name);
            // A control can be absent from the second opening, for example because an earlier tap
            // changed what the window offers.
            if (button == buttons.end()) continue;
            const auto before = WindowRegistry::AllWindows();
            Tap(*button->second);
            Wait(0.6f);
            const auto home = WindowRegistry::Find("MainUIWnd");
            // If the home window is gone or was built anew, it isn't among the windows from
            // before. The tap has then left the home screen, and there is nothing to compare.
            if (GameFlowManager::IsLeaving() || std::ranges::find(before, home) == before.end()) continue;
            for (auto& opened : WindowRegistry::AllWindows())
                if (opened->kind != WindowKind::Hint && std::ranges::find(before, opened) == before.end())
                    EXPECT_TRUE(!HasButtons(*opened) || CanBeTouched(*opened))
                        << window << ": " << name << " opens " << opened->object().name;
        }
    WasLogged("the file no longer exists"); // sample songs have no files
}
