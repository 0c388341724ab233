/*
 * Settles made-up runs with SettleRun and checks what they bring: diamonds, snowflakes, stars,
 * grades, best scores, medals and balls. Each run is a RunScore that goes in with its song, the
 * progress and a flag for completed runs. The effects are read from the returned result and from
 * global state such as PlayerAccount and RecordOf. That state lives on between the calls within a
 * test, so many expectations depend on the runs before them. The last two tests use the same
 * fixture to check which songs SongSuggestions offers, and in which order.
 */
#include "play/RunResult.h"

#include "content/SongSuggestions.h"
#include "content/Songs.h"
#include "core/Counters.h"
#include "core/Switches.h"
#include "core/Tutorial.h"
#include "data/PlayerAccount.h"
#include "data/SongRecord.h"
#include "data/WeaponTable.h"
#include "engine/Loop.h"
#include "engine/store/Store.h"
#include "level/Simulation.h"
#include "play/RunPay.h"
#include "support/Charts.h"
#include "support/OwnFolder.h"

#include <gmock/gmock.h>

#include <set>

namespace {

class RunResults : public testing::Test {
protected:
    // PlayerAccount::Init() comes after Store::Open(), so that the account starts from this test's
    // own saves.
    RunResults() {
        Loop::Reset();
        Store::Open(folder.path / "saves.db");
        PlayerAccount::Init();
    }
    // This body runs before the members are destroyed, so the loop is reset while the folder with
    // the saves still exists.
    ~RunResults() override { Loop::Reset(); }

    // The 120 landings are enough for the 300 diamonds of a whole run, while 12 landings bring
    // only 40. Tests that depend on landings overwrite perfectCount.
    static RunScore Run(int stars, int diamonds, int score = 1000) {
        return {.total = score, .stars = stars, .diamonds = diamonds, .perfectCount = 120};
    }

    // Looks the song up at each call. The result of Find() is used unchecked, so song 1007 has to
    // stay in the table.
    static SongData& song() { return *SongTable::Instance().Find(1007); }

    OwnFolder folder;
};

TEST_F(RunResults, PayDependsOnProgressAndFoundDiamonds) {
    // The pay for progress and the found diamonds are added before the rate applies: (300 + 7) ×
    // 1.1 = 337.7 becomes 338, while 300 × 1.00001 stays 300, so the product isn't simply rounded
    // up. The cases at 0.91 and 0.9, and at 0.8 and 0.79, sit on both sides of the limits between
    // grades.
    const struct {
        float progress;
        int diamonds;
        float rate;
        int grade, paid, landings = 120;
    } cases[] = {{1, 7, 1, 3, 307},        {0.91f, 0, 1, 3, 230}, {0.9f, 0, 1, 2, 200}, {0.8f, 0, 1, 2, 200},
                 {0.79f, 3, 1, 1, 103},    {0.38f, 0, 1, 1, 100}, {0.15f, 2, 1, 1, 32}, {0.02f, 0, 1, 1, 0},
                 {1, 0, 1.00001f, 3, 300}, {1, 7, 1.1f, 3, 338},  {1, 0, 1, 3, 40, 12}};
    for (const auto& one : cases) {
        // Read again for each case, because all cases pay into the same account.
        const int before = PlayerAccount::diamonds;
        RunScore run = Run(0, one.diamonds);
        run.perfectCount = one.landings;
        run.diamondRate = one.rate;
        const auto result = SettleRun({&song()}, run, one.progress, false);
        EXPECT_EQ(one.grade, result.grade) << one.progress;
        EXPECT_EQ(one.paid, result.diamonds) << one.progress << " × " << one.rate;
        EXPECT_EQ(before + one.paid, PlayerAccount::diamonds);
    }
    EXPECT_EQ(3, RecordOf(song()).grade) << "the best grade stays";
}

TEST_F(RunResults, ASwitchTriplesSnowflakes) {
    // Fixes the game's date, so that the outcome doesn't depend on the day of the test.
    Calendar::Set(Calendar::At(2026, 12, 10));
    song().SetUnlocked();
    for (const int times : {1, 3}) {
        Switches::Now().Xmas_Triple_Snowflake = times == 3;
        for (int run = 0; run < 10; ++run) {
            // The number may differ from run to run, hence ten runs. Without the switch it lies
            // between 3 and 7. With it, only multiples of 3 from 9 to 21 pass, so the usual number
            // must be tripled rather than taken from a wider range.
            const int found = SettleRun({&song()}, Run(2, 0), 1, false).snowflakes;
            EXPECT_TRUE(found >= 3 * times && found <= 7 * times && found % times == 0) << found;
        }
        EXPECT_EQ(0, SettleRun({&song()}, Run(1, 0), 1, false).snowflakes) << "one star is not enough";
    }
}

/// Compares diamonds per minute, including the time that players spend in windows between two runs.
TEST_F(RunResults, WholeSongsPayBestPerMinute) {
    constexpr float secondsBetween = 8, usualSeconds = 85;
    // Assumes three landings per second: half of an 85-second song has int(127.5) = 127 landings
    // and takes 42.5 + 8 = 50.5 seconds. The eight seconds between runs count in full however
    // short the run was.
    const auto payPerMinute = [](float seconds, float fraction) {
        auto run = Run(0, 0);
        run.perfectCount = int(3 * seconds * fraction);
        const auto result = SettleRun({&song()}, run, fraction, fraction == 1, seconds);
        return 60 * float(result.diamonds) / (seconds * fraction + secondsBetween);
    };
    const float whole = payPerMinute(usualSeconds, 1);
    for (float fraction : {0.05f, 0.1f, 0.2f, 0.3f, 0.5f, 0.8f, 0.9f})
        EXPECT_LE(payPerMinute(usualSeconds, fraction), whole) << fraction;
    // In a long song the pause weighs less, 8 of 248 seconds instead of 8 of 93. Pay therefore has
    // to grow more slowly than the length of the song, or the 240-second case fails.
    for (float seconds : {12.0f, 20.0f, 31.0f, 45.0f, 240.0f}) EXPECT_LE(payPerMinute(seconds, 1), whole) << seconds;

    const int before = PlayerAccount::starsSinceLevelUp;
    SettleRun({&song()}, Run(3, 0), 1, true, 30);
    EXPECT_EQ(before + 1, PlayerAccount::starsSinceLevelUp) << "a short song brings fewer stars towards the next level";
    SettleRun({&song()}, Run(1, 0), 1, true, 79);
    EXPECT_EQ(before + 2, PlayerAccount::starsSinceLevelUp) << "a nearly full song brings the whole star";
}

/// Compares diamonds per minute in every song, including diamonds found on the road. Players who leave early skip the
/// result, which saves time.
TEST_F(RunResults, LeavingEarlyNeverPaysBetterPerMinute) {
    constexpr float newStartSeconds = 1, resultSeconds = 6;
    std::vector<std::string> roads;
    for (auto* song : SongTable::Instance().ListedAndEventSongs()) {
        roads.push_back(song->Note);
        if (song->ExistHardLevel == 1) roads.push_back(song->Note + "-hard");
    }
    for (auto& road : roads) {
        const auto notes = ChartNamed(road).notes;
        std::vector<std::pair<float, RunScore>> moments; // seconds and score at every percent of the song
        // One simulation per road is enough. The callback that steers also notes a moment whenever
        // progress reaches the next percent, so moments[i] holds the clock and the score at about
        // i %. The size of the vector serves as the next percent to wait for.
        const auto whole = Simulation::Simulate(notes, 1, [&](const LevelRun& run, float clock) {
            if (run.GetProgress(clock) * 100 >= float(moments.size())) moments.emplace_back(clock, run.score);
            return Simulation::FingerAt(run, clock);
        });
        // If the simulated player failed early, the loop below would check only a few percents and
        // still pass.
        ASSERT_GE(moments.size(), 99u) << road;
        const auto diamonds = [&](const RunScore& score, float fraction) {
            return float(score.diamonds + RunPay::DiamondsFor(score, fraction, whole.seconds));
        };
        const float best = diamonds(whole.score, 1) / (whole.seconds + resultSeconds);
        for (size_t i = 1; i < moments.size(); ++i) {
            const auto& [seconds, score] = moments[i];
            // The cap at 0.999 keeps an entry for 100 % from counting as a whole song. Leaving a
            // 60-second song after 30 seconds, for example, divides the diamonds by 30 + 1, while
            // the whole song divides them by 60 + 6.
            EXPECT_LT(diamonds(score, std::min(0.999f, float(i) / 100)) / (seconds + newStartSeconds), best)
                << road << " left at " << i << " %";
        }
    }
}

TEST_F(RunResults, EachModeHasItsOwnBestScore) {
    SettleRun({&song()}, Run(1, 0, 900), 1, true);
    // 500 is less than the 900 just scored in normal mode, so it can only be a new best if hard
    // mode is compared with its own record.
    const auto hard = SettleRun({.song = &song(), .mode = SongData::Hard}, Run(1, 0, 500), 1, true);
    EXPECT_TRUE(hard.isNewBest);
    EXPECT_EQ(0, hard.bestBefore);
    EXPECT_EQ(900, RecordOf(song()).best());
    EXPECT_EQ(500, RecordOf(song()).best(SongData::Hard));
    // 1000 beats the stored 900, yet a run left after a fifth of the song is not announced as a
    // new best.
    EXPECT_FALSE(SettleRun({&song()}, Run(0, 0, 1000), 0.2f, false).isNewBest);
}

TEST_F(RunResults, ShortRunsDoNotCountAsPlayed) {
    DIYSongRecord record;
    record.songId = -5;
    auto& own = *SongTable::Instance().AddOwnSong(record);
    // The first element spells out the tuple type for the braces that follow. A run of half the
    // song counts for the listed song but not for the player's own one, which counts here when it
    // is completed.
    for (auto [one, fraction, counts] :
         {std::tuple(&song(), 0.2f, 0), {&song(), 0.5f, 1}, {&own, 0.5f, 0}, {&own, 1.0f, 1}}) {
        const int before = songsPlayed;
        SettleRun({one}, Run(1, 0), fraction, fraction == 1);
        EXPECT_EQ(before + counts, songsPlayed) << one->SongId << " " << fraction;
    }
}

TEST_F(RunResults, OnlyNewStarsCount) {
    // The rows build on each other, so their order matters. One star after two brings nothing new,
    // and three after that bring 3 - 2 = 1. Stars won in hard and endless mode are stored for that
    // mode but leave the collected total at 3, and the 4 endless stars are stored as 3.
    const struct {
        SongData::Mode mode;
        int stars, newStars, stored, collected;
    } runs[] = {{SongData::Normal, 2, 2, 2, 2},
                {SongData::Normal, 1, 0, 2, 2},
                {SongData::Normal, 3, 1, 3, 3},
                {SongData::Hard, 2, 2, 2, 3},
                {SongData::Endless, 4, 3, 3, 3}};
    for (const auto& run : runs) {
        const auto result = SettleRun({.song = &song(), .mode = run.mode}, Run(run.stars, 0), 1, true);
        EXPECT_EQ(run.newStars, result.newStars);
        EXPECT_EQ(run.stored, RecordOf(song()).prizes(run.mode));
        EXPECT_EQ(run.collected, PlayerAccount::stars);
    }
}

TEST_F(RunResults, ImportedSongsKeepScoresButCollectNoStars) {
    DIYSongRecord record;
    record.songId = -5;
    auto& own = *SongTable::Instance().AddOwnSong(record);
    // The three stars go in to show that they are dropped, while the score of the same run is
    // kept.
    const auto result = SettleRun({&own}, Run(3, 0, 700), 1, true);
    EXPECT_EQ(700, RecordOf(own).best());
    EXPECT_EQ(0, result.collectedStars);
    EXPECT_EQ(0, PlayerAccount::stars);
}

TEST_F(RunResults, FreeSongsCollectNoStarsUntilTheyAreOwned) {
    Tutorial::Skip();
    auto& lent = *SongTable::Instance().Find(1010);
    for (int run = 0; run < 2; ++run) SettleRun({.song = &lent, .isFree = true}, Run(3, 0), 1, true);
    EXPECT_EQ(0, PlayerAccount::stars) << "stars of a free song don't count yet";
    // The second pass unlocks the song again after yet another run with three stars. The total
    // must stay at 3 and not become 6.
    for (int run = 0; run < 2; ++run) {
        lent.SetUnlocked();
        EXPECT_EQ(3, RecordOf(lent).stars);
        EXPECT_EQ(3, PlayerAccount::stars) << "they count as soon as the player owns the song, and only once";
        SettleRun({&lent}, Run(3, 0), 1, true);
    }
}

TEST_F(RunResults, BestScoresAndMedalsAreAwardedOnce) {
    auto left = SettleRun({&song()}, Run(0, 0, 500), 0.1f, false);
    EXPECT_FALSE(left.hasFullCombo) << "a run that was given up has no full combo";
    auto full = SettleRun({&song()}, Run(3, 0, 900), 1, true);
    EXPECT_TRUE(full.isFirstFullCombo && full.isNewBest);
    // The run left at a tenth of the song has still stored its score, so 500 is the best score to
    // beat.
    EXPECT_EQ(500, full.bestBefore);
    auto again = SettleRun({&song()}, Run(3, 0, 900), 1, true);
    EXPECT_TRUE(again.hasFullCombo);
    EXPECT_FALSE(again.isFirstFullCombo || again.isNewBest);
}

TEST_F(RunResults, TheFirstThreeFoundBallsAreFree) {
    for (int found = 1; found <= 4; ++found) {
        // Settling a run brings its ball out of hiding, so the next pass gets a different one. The
        // fourth ball is found in the same way but stays locked.
        auto* ball = WeaponTable::Instance().NextHidden();
        ASSERT_TRUE(ball);
        auto run = Run(1, 0);
        run.foundBall = ball->Id;
        SettleRun({&song()}, run, 0.5f, false);
        EXPECT_EQ(found <= 3, ball->IsUnlocked()) << found;
        EXPECT_EQ(ball->Id, foundBall);
        EXPECT_FALSE(ball->IsHidden()) << found;
    }
}

/// Copies the saves right after the payment and opens the copy, as if the game had been killed at that moment.
TEST_F(RunResults, ARunPaysExactlyOnceEvenIfTheGameIsKilled) {
    const int before = PlayerAccount::diamonds;
    const auto result = SettleRun({&song()}, Run(3, 7), 1, true);
    GiveVideoDiamonds(result);
    EXPECT_EQ(21, VideoDiamonds(result));
    // There is no Store::Flush() before the copy, so both payments must have reached the disk by
    // the time their calls return.
    std::filesystem::copy(folder.path, folder.path.string() + "-killed");
    Loop::Reset();
    Store::Open(folder.path.string() + "-killed/saves.db");
    EXPECT_EQ(before + 307 + 21, PlayerAccount::diamonds);
    EXPECT_EQ(3, PlayerAccount::stars);
    // Moves the store off the copy before its files are deleted. The copy lies beside the
    // fixture's folder, not in it, so the test removes it itself.
    Store::Open({}, false);
    std::filesystem::remove_all(folder.path.string() + "-killed");
}

// Gives the tests below a suite name of their own while keeping the fixture.
struct Suggestions : RunResults {};

TEST_F(Suggestions, HaveNoDuplicatesAndPreferNewSongs) {
    Songs::lastPlayed = song().SongId;
    for (int result = 0; result < 5; ++result) {
        auto list = SongSuggestions::Recommended();
        EXPECT_GE(list.size(), 10u);
        EXPECT_TRUE(list.front()->IsUnlocked()) << "new players can play the first suggestion";
        EXPECT_EQ(0, std::ranges::count(list, &song()));
        // Sorting the pointers puts equal songs side by side, where adjacent_find() can see them.
        // It destroys the order of the suggestions, so front() has to be checked first.
        std::ranges::sort(list);
        EXPECT_EQ(list.end(), std::ranges::adjacent_find(list));
    }
    EXPECT_TRUE(SongSuggestions::Next()->IsUnlocked()) << "the next song needs no video";
    for (auto* one : SongTable::Instance().Listed()) one->SetUnlocked();
    for (auto* one : SongTable::Instance().Listed()) {
        auto* next = SongSuggestions::Next();
        ASSERT_TRUE(next && next != &song());
        EXPECT_FALSE(Counters::wasOpened[next->SongId]) << "new songs come first";
        Counters::wasOpened[next->SongId] = true;
        // Stops after the last but one song. The last played song is never suggested here, so n
        // listed songs leave n - 1 new ones, and another pass would find none.
        if (one == SongTable::Instance().Listed().rbegin()[1]) break;
    }
    auto* first = SongSuggestions::Next();
    EXPECT_NE(first, SongSuggestions::Next()) << "after that, songs take turns";
}

TEST_F(Suggestions, SongsWithStarsLeftToWinComeBeforeFinishedOnes) {
    const SongList songs = SongTable::Instance().Listed();
    const std::set unfinished{1007, 1003, 1014};
    for (auto* one : songs) {
        one->SetUnlocked();
        // All songs count as opened, so that only the missing stars can decide the order.
        Counters::wasOpened[one->SongId] = true;
        RecordOf(*one).stars = unfinished.contains(one->SongId) ? 2 : 3;
    }
    const auto playOn = [](size_t times) {
        // Each suggestion becomes the last played song before the next one is asked for, as if the
        // player had accepted it.
        std::vector<int> played;
        while (played.size() < times) played.push_back(Songs::lastPlayed = SongSuggestions::Next()->SongId);
        return played;
    };
    // A std::set would list 1003 first, so this order comes from the suggestions. The second round
    // shows that unfinished songs repeat before a finished one gets its turn.
    EXPECT_THAT(playOn(6), testing::ElementsAre(1007, 1003, 1014, 1007, 1003, 1014));
    for (int one : unfinished) RecordOf(*SongTable::Instance().Find(one)).stars = 3;
    const auto played = playOn(songs.size());
    EXPECT_EQ(songs.size(), std::set(played.begin(), played.end()).size()) << "all songs take turns";
}

} // namespace
