/*
 * Checks the profile page and the records behind it: stars, the player's name, the best runs and
 * the moment to ask for a rating. Each test starts from a game whose tutorial is skipped, changes
 * records or counters directly, and then compares what the page or the query functions report. The
 * name tests go through real taps, text events and keys, because focus and the end of typing are
 * part of what they check.
 */
#include "settings/ProfileWnd.h"

#include "content/BestRuns.h"
#include "core/Counters.h"
#include "core/Daily.h"
#include "core/Switches.h"
#include "core/Tutorial.h"
#include "data/PlayerAccount.h"
#include "data/SongRecord.h"
#include "engine/input/Input.h"
#include "settings/RateUsWnd.h"
#include "settings/SettingWnd.h"
#include "support/Play.h"

#include <SDL_keycode.h>

namespace {

struct Profile : Play {
    void SetUp() override {
        Start([] { Tutorial::Skip(); });
        Wait(1.5f);
    }
};

TEST_F(Profile, CountsStarsOfAllSongs) {
    const SongList songs = SongTable::Instance().Listed();
    // Four songs with three stars each give the 12 expected below, before and after the level
    // rises.
    for (size_t i = 0; i < 4; ++i) RecordOf(*songs[i]).stars = 3;
    EXPECT_EQ("12", ProfileWnd::Open()->stars->valueText->text);
    ProfileWnd::Instance()->Close();
    PlayerAccount::starsSinceLevelUp = 1000; // raises the player level, which resets this count
    EXPECT_GT(PlayerAccount::level, 1);
    EXPECT_EQ("12", ProfileWnd::Open()->stars->valueText->text);
}

TEST_F(Profile, ShowsANumberUntilThePlayerChoosesAName) {
    auto page = ProfileWnd::Open();
    const std::string first = page->nameText->text;
    EXPECT_TRUE(first.starts_with("Player ")) << first;
    Wait(0.5f);
    Tap(*page->btnName);
    EXPECT_TRUE(page->nameField->hasFocus());
    Tap(*page->btnShare); // pressing anything else ends the editing
    EXPECT_EQ(first, page->nameText->text);
    Tap(*page->btnName);
    // The spaces around the name have to be gone once Return ends the typing.
    page->nameField->Set("  Mara ");
    PressKey(SDLK_RETURN);
    Wait(0.1f);
    EXPECT_EQ("Mara", page->nameText->text);
    EXPECT_EQ("Mara", *PlayerAccount::name);
}

TEST_F(Profile, TheNameCanChangeAgainAndIsCutAtTwentyLetters) {
    auto page = ProfileWnd::Open();
    Wait(0.5f);
    // The first name has exactly 20 letters, so the cut leaves it whole. The second becomes "Mara
    // and more than f", which shows that the limit counts all typed text.
    for (const std::string name : {"Wilhelmina Wagenmann", "Mara"}) {
        const auto pencil = page->nameLine->Below<Image>();
        Tap(*pencil);
        Input::Feed({.kind = InputEvent::Text, .text = name + " and more than fits"});
        Step();
        page->nameField->onDone();
        Wait(0.1f);
        EXPECT_EQ((name + " and more than fits").substr(0, 20), page->nameText->text);
    }
    Tap(*page->nameLine->Below<Image>());
    // A leading @ marks a text key elsewhere, as in "@language", so this name would be looked up
    // if it reached Translated unprotected.
    page->nameField->Set("@new");
    PressKey(SDLK_ESCAPE);
    Wait(0.1f);
    ASSERT_TRUE(page) << "Escape only ends the typing";
    EXPECT_THAT(Text::Translated(page->nameText->text), testing::EndsWith("@new")) << "a name is never translated";
}

TEST_F(Profile, ShowsTheBestRunOfEachSong) {
    const SongList songs = SongTable::Instance().Listed();
    EXPECT_TRUE(BestRuns::Top(5).empty());
    // The song has 900 and 1000 in one mode and 1200 in the other, yet Top lists it once, with its
    // 1200. With 5000 and 2000 from the other two songs that makes three runs, highest first.
    BestRuns::SaveIfBest({.song = songs[0], .score = 900});
    BestRuns::SaveIfBest({.song = songs[0], .score = 1200, .mode = SongData::Hard});
    BestRuns::SaveIfBest({.song = songs[0], .score = 1000});
    BestRuns::SaveIfBest({.song = songs[1], .score = 5000, .hasFullCombo = true});
    // Writing the record directly goes around SaveIfBest, so this run has a score but no day.
    RecordOf(*songs[2]).best(SongData::Hard) = 2000; // a run from before the game saved dates
    const auto runs = BestRuns::Top(5);
    ASSERT_EQ(3u, runs.size());
    EXPECT_EQ(5000, runs[0].score);
    EXPECT_TRUE(runs[0].hasFullCombo);
    EXPECT_EQ(2000, runs[1].score);
    EXPECT_FALSE(runs[1].day);
    EXPECT_EQ(SongData::Hard, runs[1].mode);
    EXPECT_EQ(1200, runs[2].score);
    EXPECT_EQ(SongData::Hard, runs[2].mode);
    EXPECT_EQ(Calendar::Day(Calendar::Now()), Calendar::Day(*runs[2].day));
    // Both modes of a song keep their own day, even though Top shows just the better one.
    for (auto mode : {SongData::Normal, SongData::Hard}) EXPECT_TRUE(BestRuns::DayOf(*songs[0], mode)) << mode;

    RunScore run;
    run.total = 7000;
    const auto today = Calendar::Now();
    // Pairs of the day played and the day the best run should carry. Day 1 repeats 7000 and keeps
    // day 0; on day 2 the total is 7001, so the date moves.
    for (const auto& [daysLater, dayOfBest] : {std::pair(0, 0), {1, 0}, {2, 2}}) {
        Calendar::Set(today + std::chrono::days(daysLater));
        if (daysLater == 2) ++run.total;
        SettleRun({songs[3]}, run, 1, true);
        EXPECT_EQ(songs[3], BestRuns::Top(1)[0].song);
        EXPECT_EQ(Calendar::Day(today + std::chrono::days(dayOfBest)),
                  Calendar::Day(*BestRuns::DayOf(*songs[3], SongData::Normal)))
            << "only a better run changes the day";
    }
}

TEST_F(Profile, AsksForARatingOnlyAfterGoodRuns) {
    // Sets all three counters before asking, so no case depends on the one before it.
    const auto isDue = [](int runs, int good, int asked) {
        Counters::runsThisSession = runs;
        Daily::threeStarRuns = good;
        Daily::ratingRequests = asked;
        return RateUsWnd::IsDue();
    };
    EXPECT_FALSE(isDue(3, 2, 0)) << "ratings are turned off";
    Switches::Now().ratingFeature = true;
    EXPECT_FALSE(isDue(3, 2, 0)) << "there is no shop address";
    Switches::Now().addressShop = "https://songroad.example";
    EXPECT_TRUE(isDue(3, 2, 0));
    EXPECT_FALSE(isDue(0, 2, 0)) << "the player has just arrived";
    EXPECT_FALSE(isDue(3, 1, 0));
    EXPECT_FALSE(isDue(3, 2, 2));

    // Called only for its effect on the counters: the conditions for asking are met and the
    // request count is back at 0.
    isDue(3, 2, 0);
    SettingWnd::Open();
    RateUsWnd::Open()->Close();
    EXPECT_EQ(0, Daily::ratingRequests) << "the player opened it from the settings";
    // The window is hidden, not closed, so its instance may still exist. The next rating window
    // must count as a request all the same.
    SettingWnd::Instance()->Hide(); // as the main menu does
    auto question = RateUsWnd::Open();
    EXPECT_EQ(1, Daily::ratingRequests);
    Wait(0.5f);
    Tap(*question->stars->star[2]);
    Wait(0.4f); // new buttons ignore quick second taps
    Tap(*question->btnOk);
    EXPECT_TRUE(question->cheer->isActive());
    Wait(3);
    EXPECT_FALSE(RateUsWnd::Instance());
    // Passes the real count back in, because isDue overwrites it with its argument.
    EXPECT_FALSE(isDue(3, 2, Daily::ratingRequests));
}

} // namespace
