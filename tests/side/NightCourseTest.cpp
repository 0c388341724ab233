/*
 * Tests the night course in two ways. The chart itself is played by simulated players of different
 * skill, without the game, to see how far each of them gets. The other tests run the real game
 * with an autopilot, which Fall() steers off the path to end a run, and then check the result
 * window, the best result and the pause. The best result lives in SideRoads and carries over from
 * one run to the next, so the order of the runs within a test matters.
 */
#include "side/NightCourse.h"

#include "content/Localize.h"
#include "dev/QuickStart.h"
#include "engine/base/Random.h"
#include "engine/store/Store.h"
#include "level/Simulation.h"
#include "level_ui/PauseWnd.h"
#include "side/ActivityWnd.h"
#include "side/NightWnd.h"
#include "side/SideRoads.h"
#include "support/Charts.h"
#include "support/Play.h"

using State = Performance::State;

namespace {

constexpr int allBlocks = 304;

/// A simulated player whose speed, reactions and aim are limited.
struct Player {
    float speed, lateSeconds, aimSpread; ///< `speed` in screen widths per second, `aimSpread` in units

    // Plays the chart once at 60 frames a second until the run ends by itself. The player follows
    // the path as it was `lateSeconds` ago, at limited speed, and misjudges each landing a little.
    // The same seed gives the same run.
    int BlocksPassed(std::span<const ChartNote> notes, uint64_t seed) const {
        constexpr float frame = 1 / 60.0f;
        LevelRun run;
        run.Start(notes, {}, 1);
        RandomSource random(seed);
        float x = 0.5f, aim = 0;
        for (float clock = 0; run.state == LevelRun::State::Playing; clock += frame) {
            // The path is in units and the finger in screen widths with the middle at 0.5, so the
            // steering speed converts one to the other.
            const float wanted =
                0.5f + (Simulation::PathAt(run, clock - lateSeconds) + aim) / LevelSettings::usualSteeringSpeed;
            // At a speed of 0.25 the finger moves at most about 0.004 screen widths in a frame.
            x += std::clamp(wanted - x, -speed * frame, speed * frame);
            const Finger touch{.position = {x, 0}, .phase = Finger::Moved};
            run.Steer({&touch, 1}, 1, LevelSettings::usualSteeringSpeed, frame);
            // A new error is drawn for each landing. The sum of two draws favours small errors:
            // with a spread of 0.5 it can reach 1 but is mostly less.
            while (run.NextLanding(clock))
                aim = random.Between(-aimSpread, aimSpread) + random.Between(-aimSpread, aimSpread);
        }
        return NightCourse::BlocksPassed(run);
    }
    /// Returns the median number of blocks that the player passes in 21 runs.
    int MedianBlocks(std::span<const ChartNote> notes) const {
        std::vector<int> runs;
        for (uint64_t seed = 1; seed <= 21; ++seed) runs.push_back(BlocksPassed(notes, seed));
        // Element 10 of 21 has ten results on either side, so it is the median, and a full sort
        // isn't needed.
        std::ranges::nth_element(runs, runs.begin() + 10);
        return runs[10];
    }
};

struct NightCourseTest : Play {
    NightCourseTest() {
        Store::Open(Files::Saves("songroad.db"));
        QuickStart::PlaySide("night", {});
        auto object = SceneObject::New("pilot");
        // The pilot has to outlive the scene, as the tests keep using this pointer.
        object->SurviveSceneChanges();
        pilot = &object->Add<Autopilot>();
        // A constructor can't use ASSERT, which returns from a void function, so a failure here is
        // only noted.
        EXPECT_TRUE(WaitUntil([] { return game() && performance()->IsPlaying(); }, 10));
    }
    void Fall() {
        pilot->offCentre = 9;
        EXPECT_TRUE(WaitUntil([] { return performance()->state == State::Over; }, 10));
        // Without this the next run would leave the path at once. The short wait then gives the
        // result window time to open.
        pilot->offCentre = 0;
        Wait(0.5f);
    }
    static Ref<NightWnd> window() { return NightWnd::Instance(); }
};

} // namespace

TEST(NightChart, GoodPlayersFinishAndOthersGetPartOfTheWay) {
    const auto notes = ChartNamed("through-the-night").notes;
    ASSERT_EQ(size_t(allBlocks), notes.size());
    EXPECT_NEAR(212, notes.back().StartTime, 0.01);

    const Player good{0.5f, 0.08f, 0.5f}, usual{0.25f, 0.16f, 1}, clumsy{0.2f, 0.18f, 1.5f};
    const int usualBlocks = usual.MedianBlocks(notes), clumsyBlocks = clumsy.MedianBlocks(notes);
    // The median equals the full length, so more than half of the good player's runs reach the
    // end.
    EXPECT_EQ(allBlocks, good.MedianBlocks(notes));
    EXPECT_GT(usualBlocks, 80);
    EXPECT_LT(usualBlocks, 250);
    EXPECT_GT(clumsyBlocks, 24);
    EXPECT_LT(clumsyBlocks, usualBlocks);
}

TEST_F(NightCourseTest, AFallEndsTheRunAndTheBestResultIsKept) {
    const auto playAgain = [this](float seconds) {
        Tap(*window()->btnStart);
        EXPECT_TRUE(performance()->IsPlaying());
        EXPECT_FALSE(window());
        Wait(seconds);
        Fall();
    };
    Wait(6);
    Fall();
    EXPECT_FALSE(window()->newBest->isShown()) << "the first run has nothing to beat";
    // This run has to last longer than the first 6 s to beat it, and the third one is short again
    // so that it can't.
    playAgain(20);
    const int best = SideRoads::bestBlocks;
    EXPECT_GT(best, 20);
    EXPECT_EQ(Localize::Text("side_way", best), window()->way->text);
    EXPECT_TRUE(window()->newBest->isShown());

    playAgain(6);
    EXPECT_EQ(best, SideRoads::bestBlocks);
    EXPECT_FALSE(window()->newBest->isShown());
    EXPECT_EQ(std::to_string(best), window()->best->text);

    Tap(*window()->btnBack);
    EXPECT_TRUE(WaitUntil([] { return bool(ActivityWnd::Instance()); }, 5));
}

TEST_F(NightCourseTest, CanBePausedAndPlayedToTheEnd) {
    Wait(5);
    Minimise();
    const double pausedAt = performance()->clock.seconds;
    Wait(5);
    ASSERT_TRUE(PauseWnd::Instance());
    EXPECT_EQ(pausedAt, performance()->clock.seconds);
    Tap(*PauseWnd::Instance()->btnContinue);
    Wait(5);
    ExpectInTime("after the pause");

    // The chart takes 212 s, so the limit leaves some room. The state is Over after a fall as
    // well; the checks below tell that the end was reached.
    EXPECT_TRUE(WaitUntil([] { return performance()->state == State::Over; }, 230));
    EXPECT_EQ(allBlocks, SideRoads::bestBlocks);
    EXPECT_EQ("@night_through", window()->info->text);
}
