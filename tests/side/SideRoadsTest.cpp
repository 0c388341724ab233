/*
 * Plays the night road and the lantern road for real and checks that a run left early still
 * counts. `Begin` starts the game, enters a road and lets it run; `Leave` then ends the run
 * through a restart or a quit. The test compares the saved bests and the player's diamonds
 * afterwards, so it needs a `Begin` before each `Leave`.
 */
#include "side/SideRoads.h"

#include "core/DebugSettings.h"
#include "core/Tutorial.h"
#include "data/PlayerAccount.h"
#include "engine/store/Store.h"
#include "home/MainUIWnd.h"
#include "level_ui/PauseWnd.h"
#include "side/LanternRange.h"
#include "support/Play.h"

namespace {

struct SideRoadsTest : Play {
    /// Plays a side road for three seconds, with automatic steering.
    void Begin(std::string_view road) {
        Start([] { Tutorial::Skip(); });
        ASSERT_TRUE(WaitUntil([] { return bool(MainUIWnd::Instance()); }, 20)) << log;
        Wait(2);
        SideRoads::Enter(road);
        // `LanternRange` is only asked when there is no `game()`. The same question decides below
        // how the run is started.
        const auto isReady = [] { return performance() && (game() || LanternRange::Instance()->IsReady()); };
        ASSERT_TRUE(WaitUntil(isReady, 20)) << log;
        Wait(1);
        DebugSettings::steersItself = true;
        game() ? Messages::LevelStart() : LanternRange::Instance()->Play();
        Wait(3);
    }
    void Leave(bool quits) {
        if (quits) {
            Loop::Reset();
            Store::Open(Files::Saves("songroad.db"));
        } else {
            Messages::LevelPause();
            Wait(1);
            Tap(*PauseWnd::Instance()->btnRestart);
        }
    }
};

} // namespace

TEST_F(SideRoadsTest, ARunCountsEvenIfThePlayerRestartsOrQuits) {
    for (const bool quits : {false, true}) {
        SCOPED_TRACE(quits);
        // Both bests go back to zero in each round, so the second round can't pass with results of
        // the first.
        for (auto* best : {&SideRoads::bestBlocks, &SideRoads::bestScore}) *best = 0;
        // An `ASSERT` inside `Begin` only returns from `Begin`. This wrapper also ends the test,
        // before `Leave` works on a road that never opened.
        ASSERT_NO_FATAL_FAILURE(Begin(SideRoads::Night));
        Leave(quits);
        EXPECT_GT(SideRoads::bestBlocks, 0);

        ASSERT_NO_FATAL_FAILURE(Begin(SideRoads::Lanterns));
        RunScore& score = LanternRange::Instance()->run.score;
        // Fixed values replace whatever the three seconds brought in, so that the checks below can
        // be exact.
        score.total = 5000;
        score.diamonds = 25;
        // Read just before leaving, so that the difference of 25 comes from leaving the run.
        const int before = PlayerAccount::diamonds;
        Leave(quits);
        EXPECT_EQ(before + 25, PlayerAccount::diamonds);
        EXPECT_EQ(5000, SideRoads::bestScore);
    }
}
