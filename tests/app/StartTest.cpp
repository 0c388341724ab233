/*
 * Starts the whole game under various accounts, clocks, languages and damaged files, then checks
 * which scene, window, table or counter results. The function passed to Start sets up the state
 * for that one start. Several tests call Start repeatedly, so that a later start meets what an
 * earlier one left behind.
 */
#include "content/DailySongs.h"
#include "content/OnlineFacts.h"
#include "core/Counters.h"
#include "core/Daily.h"
#include "core/Startup.h"
#include "core/Tutorial.h"
#include "data/PlayerAccount.h"
#include "data/SongTable.h"
#include "engine/object/Scenes.h"
#include "play/LevelScene.h"
#include "support/StartedGame.h"
#include "support/Variable.h"
#include "ui/MessageBoxWnd.h"
#include "ui/WindowRegistry.h"

namespace {

TEST_F(StartedGame, NewPlayersStartWithTheTutorial) {
    Start();
    EXPECT_TRUE(Startup::isReady);
    EXPECT_TRUE(Scenes::IsLoaded("level"));
    EXPECT_TRUE(Scenes::IsLoaded("splash")); // covers the level while it loads
    ASSERT_TRUE(LevelScene::Instance()->song());
    EXPECT_EQ(1, LevelScene::Instance()->song()->SortId);
    Start(); // players who quit during the tutorial start it again
    EXPECT_TRUE(Scenes::IsLoaded("level"));
}

TEST_F(StartedGame, AfterTheTutorialTheGameStartsAtHome) {
    Start([] { Tutorial::Skip(); });
    EXPECT_TRUE(Scenes::IsLoaded("home"));
    EXPECT_FALSE(Scenes::IsLoaded("splash"));
    EXPECT_FALSE(Startup::isInSplash);
    EXPECT_TRUE(WindowRegistry::Find("MainUIWnd"));
}

TEST_F(StartedGame, TheSongsSuitThePlayersCountry) {
    const Variable language("LANG", "pt_BR.UTF-8");
    // The language stays Portuguese in both rounds, so the second pair shows that the country FR
    // outweighs it.
    for (auto [country, table] : {std::pair("", "songs-portuguese"), {"FR", "songs-french"}}) {
        Start([=] { OnlineFacts::country = country; });
        EXPECT_EQ(table, SongTable::Instance().TableName());
    }
}

TEST_F(StartedGame, ANewPlayerLevelIsAnnouncedWithOrWithoutASong) {
    for (const char* window : {"LevelUpWnd", "HintBoxWnd"}) { // the second time, the song is no longer new
        Start([] {
            Tutorial::Skip();
            PlayerAccount::level = 2;
            PlayerAccount::hasNewLevel = true;
        });
        // The window must be absent right after the start and present one second later, so the
        // announcement has to wait for the start to finish.
        EXPECT_FALSE(WindowRegistry::Find(window));
        Wait(1);
        EXPECT_TRUE(WindowRegistry::Find(window)) << window;
    }
}

TEST_F(StartedGame, TheGameStartsDespiteDamagedFiles) {
    ignoresWarnings = true;
    // Each case pairs the damage with a part of the message that the log must then contain.
    struct {
        const char* logged;
        std::function<void()> damage;
    } cases[] = {
        {"Table weapons, line 3",
         [] {
             TableParser::PreferTextsFrom([](std::string_view name) -> std::optional<std::string> {
                 if (name == "weapons") return "Balls\nId\tName\nfour\tball\n";
                 return {};
             });
         }},
        {"Table nowhere: missing",
         [] {
             SongTable::hasChosenTable = true;
             SongTable::chosenTable = "nowhere";
         }},
        {"saved value", [] { Store::Set(PrefsStore::HashKey("NeedTutorial"), "no Base64!"); }},
        {"level 99", [] { PlayerAccount::level = 99; }},
    };
    for (auto& [logged, damage] : cases) {
        // Clears the saved values, so that those of the previous case can't affect this one.
        PrefsStore::DeleteAll();
        Start(damage);
        EXPECT_TRUE(Startup::isReady) << logged;
        EXPECT_TRUE(Scenes::IsLoaded("level") || Scenes::IsLoaded("home")) << logged;
        EXPECT_TRUE(WasLogged(logged)) << log;
    }
}

TEST_F(StartedGame, ProblemsWithTheSavesAreReportedOnce) {
    ignoresWarnings = true;
    // Tells whether a message box is open and closes it, so that the next call only sees a box
    // opened since. If the box has other words, the expectation fails, but the result is still
    // true.
    const auto wasReported = [](const char* words) {
        const auto box = MessageBoxWnd::Instance();
        if (!box) return false;
        EXPECT_TRUE(Text::Translated(box->content->text).starts_with(words)) << box->content->text;
        box->Close();
        return true;
    };
    const Files::Path file = folder.path / "songroad.db", copy = folder.path / "songroad.copy.db";
    Start(Tutorial::Skip);
    EXPECT_FALSE(wasReported(""));
    Loop::Reset();
    // Spoils the copy as well, so that no intact save is left to fall back on.
    for (auto& one : {file, copy}) Files::Write(one, "no database");
    Start(Tutorial::Skip);
    EXPECT_TRUE(wasReported("Your save was damaged"));
    Loop::Reset();
    // The file has to go first, because the next line creates a folder with the same path.
    Files::Remove(file);
    Files::Write(file / "blocked", "a folder is where the saves should be");
    Start(Tutorial::Skip);
    Wait(2);
    Store::Flush(); // the game does this within a second of real time
    Wait(0.1f);
    EXPECT_TRUE(wasReported("Your progress couldn't be saved"));
    // The last report was closed above, so a box found after this wait would be a repeated one.
    Wait(2);
    EXPECT_FALSE(wasReported(""));
}

TEST_F(StartedGame, ANewDayResetsTheDailyCounters) {
    Start([] { Calendar::Set(Calendar::At(2026, 12, 31, 23)); });
    Daily::ratingRequests = 2;
    // This is 59 minutes later but still the same day, so the 2 requests stay. The third start
    // comes just one minute after this one, yet on a new date, and that must be enough for the
    // reset.
    Start([] { Calendar::Set(Calendar::At(2026, 12, 31, 23, 59)); });
    EXPECT_EQ(2, Daily::ratingRequests);
    EXPECT_FALSE(Counters::hasComeBack);
    Start([] { Calendar::Set(Calendar::At(2027, 1, 1)); });
    EXPECT_EQ(0, Daily::ratingRequests);
    EXPECT_TRUE(Counters::hasComeBack);
}

TEST_F(StartedGame, FreeSongsStartOnDayTwoDespiteAWrongClock) {
    // The first start happens with the clock ten years ahead, the second after its correction. Day
    // one must then be the corrected date: no songs on December 31, two on January 1. If 2036
    // stayed the reference, day two would be out of reach for years.
    Start([] { Calendar::Set(Calendar::At(2036, 12, 31)); });
    Start([] { Calendar::Set(Calendar::At(2026, 12, 31)); });
    EXPECT_TRUE(DailySongs::Today().empty());
    Start([] { Calendar::Set(Calendar::At(2027, 1, 1)); });
    EXPECT_EQ(2u, DailySongs::Today().size());
}

} // namespace
