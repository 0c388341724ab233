/*
 * Checks that the settings page applies, shows and saves what the player chooses, along with the
 * pages it leads to: language, tutorial, delay and links. OpenPage starts the game again before it
 * opens the page, so calling it a second time shows which values survive a restart, while Reopen
 * stays in the same session. Most tests tap real controls and then compare the widgets with the
 * Settings values behind them.
 */
#include "settings/SettingWnd.h"

#include "content/Languages.h"
#include "core/Messages.h"
#include "core/Settings.h"
#include "core/Switches.h"
#include "core/Tutorial.h"
#include "data/PlayerAccount.h"
#include "data/SongRecord.h"
#include "flow/GameFlowManager.h"
#include "home/MainUIWnd.h"
#include "level_ui/GuideWnd.h"
#include "music/HomeMusic.h"
#include "settings/AboutUsWnd.h"
#include "settings/AdjustDelayWnd.h"
#include "settings/LanguageWnd.h"
#include "shop/ShopWnd.h"
#include "support/Play.h"
#include "ui/MessageBoxWnd.h"

#include <regex>

namespace {

struct SettingsPage : Play {
    Ref<SettingWnd> OpenPage() {
        Start([] { Tutorial::Skip(); });
        Wait(1.5f); // greetings may open first
        return Reopen();
    }
    // Needs a running game. The wait gives the page time to open before a test taps on it.
    Ref<SettingWnd> Reopen() {
        auto page = SettingWnd::Open();
        Wait(0.4f);
        return page;
    }
};

TEST_F(SettingsPage, SwitchesApplyAtOnceAndAreSaved) {
    auto page = OpenPage();
    // All three are switched off here. The hit sound comes back with the tap on its row and the
    // sound with its volume, so just the music stays off.
    for (auto& row : {page->music, page->sound, page->hitSound}) Tap(*row->toggle);
    Tap(*page->hitSound); // a tap anywhere on the row works
    page->sound->volume->Set(0.4f);
    // The first pass checks the running game, the second the same values after a restart.
    for (bool isAgain : {false, true}) {
        if (isAgain) page = OpenPage();
        EXPECT_FALSE(Settings::isMusicOn);
        EXPECT_TRUE(Settings::isSoundOn) << "changing the volume turns the sound on";
        EXPECT_TRUE(Settings::areLandingSoundsOn);
        EXPECT_FLOAT_EQ(0.4f, Settings::soundVolume);
        EXPECT_FALSE(page->music->toggle->on);
        EXPECT_TRUE(page->hitSound->toggle->on);
        EXPECT_FLOAT_EQ(0.4f, page->sound->volume->value);
    }
}

TEST_F(SettingsPage, SwitchingOffVisualEffectsAsksFirst) {
    auto page = OpenPage();
    EXPECT_TRUE(page->visualEffect->toggle->isShown());
    // Refusing comes first, since it leaves the switch on for the second pass. The setting is the
    // reverse of the switch: agreeing makes hasFewEffects true and turns the toggle off.
    for (bool agrees : {false, true}) {
        Tap(*page->visualEffect->toggle);
        EXPECT_TRUE(page->visualEffect->toggle->on) << "the switch waits for the answer";
        Wait(0.5f);
        Tap(agrees ? *MessageBoxWnd::Instance()->btnOk : *MessageBoxWnd::Instance()->btnCancel);
        EXPECT_EQ(agrees, Settings::hasFewEffects);
        EXPECT_EQ(!agrees, page->visualEffect->toggle->on);
        Wait(0.5f);
    }
}

TEST_F(SettingsPage, LinksWithoutAnAddressAreHidden) {
    auto page = OpenPage();
    EXPECT_FALSE(page->links->isActive());
    EXPECT_FALSE(page->btnRateUs->object().isActive());
    EXPECT_FALSE(AboutUsWnd::Open()->links->isActive());
    WindowRegistry::CloseAll();
    Switches::Now().addressTerms = "https://songroad.example/terms";
    // An address that is present but has a file scheme must keep its button hidden, just like a
    // missing one.
    Switches::Now().addressPrivacy = "file:///etc/passwd";
    page = Reopen();
    EXPECT_TRUE(page->btnTerms->object().isActive());
    EXPECT_FALSE(page->btnPrivacy->object().isActive()) << "the address isn't a web page";
}

TEST_F(SettingsPage, ANewLanguageChangesAllTextsAtOnce) {
    auto page = OpenPage();
    const std::string before = page->level->text, version = page->btnAboutUs->valueText->text;
    auto languages = LanguageWnd::Open();
    Wait(0.4f);
    for (auto& item : languages->list->AllBelow<UILanguageItem>())
        if (item->hello->text == "Hola") {
            Tap(*item);
            // The tap closes the window that owns this list, so the loop must not go on through
            // its items.
            break;
        }
    EXPECT_FALSE(LanguageWnd::Instance());
    EXPECT_EQ("Spanish", *Languages::current);
    EXPECT_EQ("Idioma", Text::Translated("@language"));
    EXPECT_NE(before, page->level->text);
    EXPECT_NE(version, page->btnAboutUs->valueText->text);
}

TEST_F(SettingsPage, ANewLanguageChangesNumbersToo) {
    OpenPage();
    // These values are set after the first start and shown after the second, so that the pages
    // contain numbers whose format depends on the language.
    Settings::musicDelay = -280;
    RecordOf(*SongTable::Instance().Find(1007)).best() = 48210;
    OpenPage();
    ShopWnd::Open();
    PlayerAccount::diamonds = 12345;
    Messages::UpdateResource();
    Wait(1);
    Languages::current = "French";
    Languages::Load();
    Wait(1);
    // Finds a comma before three digits or a point before two, as in "48,210" or "0.28". French
    // texts on the screen may contain neither.
    const std::regex english("\\d,\\d{3}|\\d\\.\\d\\d");
    for (auto& text : UIRoot::Instance().object().AllBelow<Text>(true))
        EXPECT_FALSE(std::regex_search(text->text, english)) << text->object().name << ": " << text->text;
}

TEST_F(SettingsPage, TheTutorialCanBePlayedAgain) {
    auto page = OpenPage();
    page->btnTutorial->onPress();
    ASSERT_TRUE(WaitUntil([] { return bool(GuideWnd::Instance()); }, 10)) << log;
    Wait(0.5f);
    Tap(*GuideWnd::Instance()->btnGo);
    ASSERT_TRUE(WaitUntil([] { return performance()->IsPlaying(); }, 5));
    // Puts the ball beside the road, so it falls. The run has to resume by itself instead of
    // ending.
    game()->run.x = 6;
    ASSERT_TRUE(WaitUntil([] { return performance()->state == Performance::State::Resuming; }, 5))
        << "falls cost nothing in the tutorial";
    ASSERT_TRUE(WaitUntil([] { return performance()->IsPlaying(); }, 5));
    Messages::LevelGameOverDirectly();
    Wait(2);
    GameFlowManager::GoHome();
    Wait(3);
    EXPECT_TRUE(MainUIWnd::Instance());
    EXPECT_FALSE(Tutorial::IsUnfinished());
}

TEST_F(SettingsPage, PlayersCanLeaveARepeatedTutorial) {
    // A failure prints the index of the way: 0 goes back, 1 taps the home button, 2 starts the
    // game again. The last one skips no tutorial, so the finished state has to come from the
    // saves.
    const std::function<void()> ways[] = {
        &WindowRegistry::GoBack, [this] { Tap(*GuideWnd::Instance()->btnHome); },
        [this] { Start(); }, // after closing the game
    };
    for (auto& leave : ways) {
        OpenPage()->btnTutorial->onPress();
        ASSERT_TRUE(WaitUntil([] { return bool(GuideWnd::Instance()); }, 10)) << log;
        Wait(1);
        leave();
        Wait(2);
        EXPECT_TRUE(MainUIWnd::Instance()) << &leave - ways;
        EXPECT_FALSE(GuideWnd::Instance() || Tutorial::IsUnfinished()) << &leave - ways;
    }
}

TEST_F(SettingsPage, HomeMusicReturnsAfterCalibratingIfItWasOn) {
    OpenPage();
    // The order matters: the first pass must leave the music on, so that the second has something
    // to stop.
    for (bool wasOn : {true, false}) {
        if (!wasOn) HomeMusic::Stop();
        auto page = AdjustDelayWnd::Open();
        EXPECT_FALSE(HomeMusic::isOn);
        page->Close();
        EXPECT_EQ(wasOn, HomeMusic::isOn);
    }
}

} // namespace
