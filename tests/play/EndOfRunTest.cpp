/*
 * Ends runs in the ways a player can, and checks what is paid, recorded and shown afterwards.
 * Begin puts a run into the middle of a song with a known score, then Fall or Pause opens the
 * window whose button a test taps. The store outlasts each run, so tests that begin several times
 * must set the counters and records they depend on.
 */
#include "content/PrizeCards.h"
#include "core/Counters.h"
#include "core/SceneNames.h"
#include "core/Switches.h"
#include "core/Tutorial.h"
#include "data/PlayerAccount.h"
#include "data/SongRecord.h"
#include "dev/QuickStart.h"
#include "engine/object/Scenes.h"
#include "engine/store/Store.h"
#include "level_ui/PauseWnd.h"
#include "level_ui/PrepareWnd.h"
#include "level_ui/ReviveWnd.h"
#include "level_ui/SettlementWndNew.h"
#include "support/Play.h"

using State = Performance::State;

namespace {

// Works on the real level and its windows. The helpers contain assertions, and a failed one ends
// only the helper, not the test that called it.
struct EndOfRun : Play {
    /// Starts a run in the middle of a song, with points, stars and diamonds.
    void Begin() {
        // Saves what is pending before the loop is reset and the store is opened again, so that
        // each run starts from stored data.
        Store::Flush();
        Loop::Reset();
        Store::Open(Files::Saves("songroad.db"));
        Counters::prepareWindowsShown = 1; // the guide has been seen
        QuickStart::Play(1007);
        ASSERT_TRUE(WaitUntil([] { return PrepareWnd::Instance() && !WindowRegistry::Find("LoadingWnd"); }, 8)) << log;
        PrepareWnd::Instance()->Close();
        Messages::LevelStart();
        Wait(0.1f);
        // Jumps to half of the time of the last landing, which is the progress that the reward is
        // worked out from.
        performance()->clock.seconds = 0.5 * game()->run.points.back().landTime;
        performance()->Hold();
        RunScore& score = game()->run.score;
        // Set by hand, so that the tests know exactly what a run should pay.
        score.total = 5000;
        score.stars = 2;
        score.diamonds = 10;
        score.perfectCount = 60;
    }
    void Fall() {
        Messages::LevelGameMiss();
        ASSERT_TRUE(WaitUntil([] { return bool(ReviveWnd::Instance()); }, 5)) << log;
        Wait(0.6f);
    }
    void Pause() {
        // Begin leaves the performance held, so it has to be playing again before it can be
        // paused.
        performance()->SetState(State::Playing);
        Messages::LevelPause();
        Wait(0.6f);
    }
};

} // namespace

// Each way out must pay and record the run exactly once. The checks come after a restart with a
// newly opened store, so they see saved values and also notice a second payment on quitting.
TEST_F(EndOfRun, ARunCountsOnceHoweverItEnds) {
    const struct {
        const char* way;
        std::function<void()> take;
    } ways[] = {
        {"no, thanks", [this] { Fall(), Tap(*ReviveWnd::Instance()->btnGiveUp); }},
        {"restart after a fall", [this] { Fall(), Tap(*ReviveWnd::Instance()->btnRetry); }},
        {"next song after a fall", [this] { Fall(), Tap(*ReviveWnd::Instance()->btnNextSong); }},
        {"restart in the pause", [this] { Pause(), Tap(*PauseWnd::Instance()->btnRestart); }},
        {"end in the pause", [this] { Pause(), Tap(*PauseWnd::Instance()->btnBack); }},
        {"home", [] { Scenes::Load(SceneNames::home); }},
        {"the game is closed", [] {}},
    };
    for (auto& [way, take] : ways) {
        SCOPED_TRACE(way);
        Begin();
        Tutorial::Skip();
        Counters::resultsShown = 5;
        Switches::Now().prizeCardFeature = true;
        PrizeCards::landings = 0;
        // Taken after Begin and before the run ends, since earlier rounds of this loop have
        // already paid into the same account.
        const int diamonds = PlayerAccount::diamonds, stars = PlayerAccount::starsEver;
        SongData& song = *game()->level.song;
        // Earlier rounds have stored the same stars and score. Without this reset, a way that
        // records nothing would still pass.
        for (auto* record : {&RecordOf(song).stars, &RecordOf(song).best()}) *record = 0;
        take();
        Wait(2);
        Loop::Reset(); // quitting must not pay again
        Store::Open(Files::Saves("songroad.db"));
        EXPECT_EQ(diamonds + 10 + 100, PlayerAccount::diamonds) << "those found on the road, and 100 for half the song";
        EXPECT_EQ(stars + 2, PlayerAccount::starsEver);
        // Looked up again because the checks are about the song as it is after the restart.
        const SongData& now = *SongTable::Instance().Find(1007);
        EXPECT_EQ(2, RecordOf(now).stars);
        EXPECT_EQ(5000, RecordOf(now).best());
        EXPECT_EQ(60, PrizeCards::landings);
    }
}

// Ends the run directly at 95 % in both modes, and expects the same reward from each.
TEST_F(EndOfRun, EndlessRunsPayAsMuchAsNormalOnes) {
    for (const auto mode : {SongData::Normal, SongData::Endless}) {
        OpenLevel(1007, mode);
        Messages::LevelStart();
        performance()->clock.seconds = 0.95 * game()->run.points.back().landTime;
        game()->run.score.perfectCount = 90;
        game()->EndRun();
        EXPECT_EQ(250, game()->result.diamonds) << "95 % of the song";
    }
}

// Begin places the fall in the middle of the song, which matters: near the start, even the first
// window offers a restart.
TEST_F(EndOfRun, TheFirstReviveWindowHasNoRestart) {
    for (const int offered : {0, 1}) {
        Begin();
        Tutorial::Skip();
        Counters::resultsShown = 5;
        Counters::revivesOffered = offered;
        Fall();
        EXPECT_EQ(offered > 0, ReviveWnd::Instance()->btnRetry->isShown());
        EXPECT_TRUE(ReviveWnd::Instance()->btnNextSong->isShown());
    }
}

// The run has 5000 points. Against an old best of 4000 it is a new best and its own score is
// shown, while against 6000 the old best stays.
TEST_F(EndOfRun, TheReviveWindowAnnouncesANewBest) {
    for (const auto& [before, word, best] : {std::tuple(4000, "@new_best", "5,000"), {6000, "@best", "6,000"}}) {
        Begin();
        RecordOf(*game()->level.song).best() = before;
        Fall();
        EXPECT_EQ(word, ReviveWnd::Instance()->bestWord->text);
        EXPECT_EQ(best, ReviveWnd::Instance()->bestScore->text);
    }
}

// Without a star the player goes straight home, and with one the result comes first. In both cases
// the tutorial is finished afterwards.
TEST_F(EndOfRun, LeavingTheFirstSongWithAStarShowsTheResult) {
    for (int stars : {0, 1}) {
        Begin();
        Tutorial::Repeat();
        Tutorial::Begin();
        game()->run.score.stars = stars;
        Pause();
        Tap(*PauseWnd::Instance()->btnBack);
        Wait(2);
        EXPECT_EQ(stars > 0, bool(SettlementWndNew::Instance()));
        EXPECT_EQ(stars == 0, Scenes::IsLoaded("home"));
        EXPECT_FALSE(Tutorial::IsUnfinished());
    }
}

// The first fall leads back onto the road without a revive window, and the second one opens it.
// The test moves the ball off the road itself, where Fall would only send the message.
TEST_F(EndOfRun, TheFirstFallAfterTheTutorialIsForgiven) {
    Begin();
    Tutorial::Skip();
    Counters::resultsShown = 1;
    Counters::revivesOffered = 0;
    // Undoes the jump to the middle made by Begin, because this test is about the start of a song.
    performance()->clock.seconds = 0;
    performance()->SetState(State::Playing);
    game()->run.x = 6;
    ASSERT_TRUE(WaitUntil([] { return performance()->state == State::Falling; }, 5));
    EXPECT_EQ(0, game()->run.score.lives);
    ASSERT_TRUE(WaitUntil([] { return performance()->state == State::Resuming; }, 2)) << log;
    // Being forgiven puts the ball back in the middle of the road with lives again.
    EXPECT_EQ(0, game()->run.x);
    EXPECT_GT(game()->run.score.lives, 0);
    EXPECT_TRUE(WindowRegistry::Find("TipsWnd")) << "a line says that this fall is free";
    ASSERT_TRUE(WaitUntil([] { return performance()->IsPlaying(); }, 4));
    game()->run.x = 6;
    Fall();
    EXPECT_TRUE(ReviveWnd::Instance()->btnRetry->isShown()) << "near the start, even the first revive window has it";
}
