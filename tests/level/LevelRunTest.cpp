/*
 * Plays short charts through a run without any graphics. A test writes rows, turns them into notes
 * and starts a run, then sets the ball's `x` and asks for landings by the clock, or leaves all
 * steering to the simulation. From there the tests follow the run through lost lives, revives,
 * further rounds and hidden balls. The calls depend on each other: a landing counts only while the
 * run is playing, and a revive or another try needs a lost run.
 */
#include "level/Simulation.h"
#include "support/Charts.h"

#include <gmock/gmock.h>

namespace {

/// One row of a chart. Times are in milliseconds, and `line` is 0 on the left, 256 in the middle and 512 on the right.
struct Row {
    int time, line, block;
    const char* item = "";
    int end = 0;
    const char* gunbolt = "";
};

// Writes the rows as the text of a chart and reads it back, so the notes pass through the real
// reader. The values must follow the order of the header, which differs from the order in `Row`:
// the end comes second.
std::vector<ChartNote> Notes(std::initializer_list<Row> rows) {
    std::string text = "test\nStartTime\tEndTime\tLine\tIsHit\tItem\tGunbolt\n";
    for (const auto& row : rows)
        text += fmt::format("{}\t{}\t{}\t{}\t{}\t{}\n", row.time, row.end, row.line, row.block, row.item, row.gunbolt);
    return ReadChart(text).notes;
}

// The rows of type 9, 10, 10 and 11 form one rail, from its head to its tail. The row with an end
// is the spiral, which lasts from 9 to 10.5 seconds.
const auto everyBlock = Notes({
    {1000, 256, 0},
    {1400, 100, 0, "Star"},
    {1650, 400, 16},
    {1800, 300, 16},
    {2200, 0, 3},
    {2700, 512, 17},
    {3200, 256, 4},
    {3700, 60, 5},
    {4200, 200, 0, "Star"},
    {4700, 400, 9},
    {5000, 400, 10},
    {5300, 400, 10},
    {5600, 400, 11},
    {6000, 256, 12},
    {6800, 256, 13},
    {7300, 100, 7, "", 0, "1-1"},
    {7800, 300, 1},
    {8200, 256, 6},
    {9000, 256, 2, "", 10500},
    {11000, 350, 0, "Star"},
});

} // namespace

TEST(LevelRun, EveryKindOfBlockAllowsAPerfectLanding) {
    const auto result = Simulation::Simulate(everyBlock);
    EXPECT_THAT(result.falls, testing::IsEmpty());
    EXPECT_EQ(0, result.score.goodCount);
    EXPECT_EQ(18 + 9, result.landings); // all rows but the gap and the spiral, plus the spiral's nine blocks
    EXPECT_EQ(3, result.score.stars);
    EXPECT_TRUE(result.score.isFullCombo);
    EXPECT_FLOAT_EQ(1, result.score.Accuracy());
}

TEST(LevelRun, OnlyAPerfectLandingTakesAllDiamonds) {
    // The side counts as well as the distance: 4 units to the left still takes two diamonds, while
    // 3.45 to the right takes none.
    for (auto [x, diamonds] : {std::pair(0.f, 8), {2.3f, 2}, {-4.f, 2}, {3.45f, 0}}) {
        LevelRun run;
        run.Start(Notes({{1000, 256, 6}, {2000, 256, 0}}), {}, 1);
        run.x = x;
        // At 1.1 seconds only the first block is due; the one at 2 seconds stays untouched.
        run.NextLanding(1.1f);
        EXPECT_EQ(diamonds, run.score.diamonds) << x;
    }
}

TEST(LevelRun, TheBallMovesSmoothlyEvenIntoTheNextRound) {
    LevelRun run;
    run.steersItself = true;
    run.Start(everyBlock, {.mode = SongData::Endless}, 1);
    vec3 last = run.Ball(0).position;
    float clock = 0;
    // Plays frame by frame until the round ends. `last` and `clock` live outside, so the first
    // frame of the second round is compared with the last frame of the first one, where a jump
    // would show.
    const auto play = [&] {
        for (; run.state == LevelRun::State::Playing; clock += 1 / 60.0f) {
            // More than one landing can be due in a frame, so this goes on until none is left.
            while (run.NextLanding(clock)) {
            }
            if (run.state != LevelRun::State::Playing) break;
            const vec3 now = run.Ball(clock).position;
            // Rolling at 17 units per second takes about 0.28 units per frame; the rest of the
            // limit leaves room for hops and sideways moves. A failure leaves only this lambda,
            // not the test.
            ASSERT_LT(glm::distance(last, now), 1.2f) << clock;
            last = now;
        }
    };
    play();
    EXPECT_EQ(LevelRun::State::RoundOver, run.state);
    EXPECT_EQ(2, run.score.stars);
    clock = run.NextRound(everyBlock, 1, 1.5f);
    // The clock of a round starts below zero, which gives the ball 1.5 seconds before the chart
    // begins.
    EXPECT_EQ(-1.5f, clock);
    play();
    EXPECT_EQ(3, run.score.stars);
    // The chart's second star is at 4.2 seconds. With the first round's two stars it makes three,
    // which fills the progress.
    EXPECT_NEAR(1, run.GetProgress(4.2f), 0.001f);
}

TEST(LevelRun, EndlessProgressNeedsNoStars) {
    const auto notes = Notes({{1000, 256, 0}, {2000, 256, 0}});
    LevelRun run;
    run.Start(notes, {.mode = SongData::Endless}, 1);
    EXPECT_TRUE(run.NextLanding(1) && run.NextLanding(2));
    EXPECT_EQ(1, run.GetProgress(2));
    run.NextRound(notes, 1, 1);
    // Without stars, progress counts rounds: one complete round plus 1 of 2 seconds makes 1.5.
    EXPECT_EQ(1.5f, run.GetProgress(1));
}

TEST(LevelRun, ArrowsForBeginnersDoNotReturnInTheNextRound) {
    LevelRun run;
    run.Start(everyBlock, {.mode = SongData::Endless, .firstUnguidedTrap = 1}, 1);
    EXPECT_TRUE(std::ranges::any_of(run.points, &NotePoint::hasArrow));
    run.NextRound(everyBlock, 1, 1);
    EXPECT_FALSE(std::ranges::any_of(run.points, &NotePoint::hasArrow));
}

TEST(LevelRun, AReviveContinuesFromTheMissedBlock) {
    const auto notes = Notes({{1000, 256, 0}, {1500, 256, 0}, {2000, 512, 0, "Star"}, {2500, 512, 0}, {3000, 512, 0}});
    LevelRun run;
    run.Start(notes, {}, 3);
    // Puts a ball on the block that will be missed, next to its star, to see whether the revive
    // hands out both.
    run.points[2].ball = 4002;
    EXPECT_TRUE(run.NextLanding(1) && run.NextLanding(1.5f));
    EXPECT_EQ(BlockHitResult::Dead, run.NextLanding(2)->result);
    // The run has ended, so no landing follows, however late the clock.
    EXPECT_FALSE(run.NextLanding(9));
    EXPECT_EQ(0, run.score.lives);

    // The revive returns to 2 seconds, the time of the missed block, and restores the three lives.
    // At that time the ball is 17 * 2 = 34 units along the road.
    EXPECT_EQ(2, run.Revive(0));
    EXPECT_EQ(3, run.score.lives);
    EXPECT_EQ(1, run.score.stars);
    EXPECT_EQ(4002, run.score.foundBall);
    EXPECT_EQ(34, run.Ball(2).position.z);
    EXPECT_EQ(BlockHitResult::Perfect, run.NextLanding(2.5f)->result); // the revive moved the blocks to the middle
    EXPECT_TRUE(run.NextLanding(3));
    EXPECT_EQ(LevelRun::State::Finished, run.state);
}

TEST(LevelRun, TryAgainStartsFromTheLastBlockAndPointsToTheNext) {
    LevelRun run;
    run.Start(Notes({{1000, 300, 0}, {2000, 512, 0}, {3000, 512, 0}}), {}, 3);
    run.x = 1;
    EXPECT_TRUE(run.NextLanding(1));
    run.x = -6;
    EXPECT_EQ(BlockHitResult::Dead, run.NextLanding(2)->result);
    EXPECT_FALSE(run.MarksOf(1).hasArrow);

    EXPECT_EQ(1, run.TryAgain());
    // The ball returns to the middle of the last block, about 0.89, and not to 1, where it had
    // landed.
    EXPECT_EQ(Road::LineX(300), run.Ball(1).position.x);
    EXPECT_EQ(3, run.score.lives);
    EXPECT_TRUE(run.MarksOf(1).hasArrow);
    // Unlike a revive, another try leaves the blocks in place, so the ball must be steered to 5.2.
    run.x = 5.2f;
    EXPECT_EQ(BlockHitResult::Perfect, run.NextLanding(2)->result);
}

TEST(LevelRun, RemembersThatThePlayerHasSteered) {
    LevelRun run;
    run.Start(Notes({{1000, 256, 0}}), {}, 1);
    // Holds the mouse at `x` for half a second. The screen is 1 wide, so `x` is a fraction of it.
    const auto steerTo = [&run](float x) {
        const Finger mouse{.position = {x, 0}, .phase = Finger::Moved};
        for (int frame = 0; frame < 30; ++frame)
            run.Steer({&mouse, 1}, 1, LevelSettings::usualSteeringSpeed, 1 / 60.0f);
        return run.HasSteered();
    };
    EXPECT_FALSE(steerTo(0.5f));
    for (const float x : {0.505f, 0.5f, 0.505f}) EXPECT_FALSE(steerTo(x)) << "a click can move the mouse a little";
    EXPECT_TRUE(steerTo(0.6f));
    EXPECT_TRUE(steerTo(0.5f)) << "the ball is in the middle again";

    // A new start also forgets the steering from above.
    run.Start(Notes({{1000, 256, 0}, {2000, 300, 0}, {3000, 256, 0}}), {}, 1);
    run.x = Road::LineX(256);
    EXPECT_TRUE(run.NextLanding(1));
    run.x = Road::LineX(300);
    EXPECT_TRUE(run.NextLanding(2));
    run.Die();
    run.TryAgain();
    // The ball is now off the middle without any steering, so its position alone can't tell
    // whether the player has moved it.
    EXPECT_LT(0.3f, run.x);
    steerTo(0.5f);
    EXPECT_FALSE(steerTo(0.505f)) << "the game has moved the ball, not the player";
}

TEST(LevelRun, CanLoseLivesOnlyWhileATrapIsInSight) {
    LevelRun run;
    run.Start(Notes({{1000, 256, 0}, {2000, 256, 7, "", 0, "1-1"}}), {}, 3);
    EXPECT_TRUE(run.CanLoseLives());
    // Lives can't be lost when none are left, nor below on a block of the same type without traps.
    run.Start(Notes({{1000, 256, 0}, {2000, 256, 7, "", 0, "1-1"}}), {}, 0);
    EXPECT_FALSE(run.CanLoseLives());
    run.Start(Notes({{1000, 256, 0}, {2000, 256, 7}}), {}, 3);
    EXPECT_FALSE(run.CanLoseLives());

    auto notes = Notes({{1000, 256, 0}, {15000, 256, 7, "", 0, "1-1"}});
    // Inserts plain notes at 2 to 14 seconds before the last one, which makes the trap the
    // fifteenth note.
    for (ChartNote plain = notes[0]; notes.size() < 15; notes.insert(notes.end() - 1, plain))
        plain.StartTime += notes[0].StartTime;
    run.Start(notes, {}, 3);
    EXPECT_FALSE(run.CanLoseLives()) << "the trap is not in sight yet";
}

TEST(LevelRun, ABallHidesOnTheRoadUntilItIsFound) {
    LevelRun run;
    run.Start(everyBlock, {.mode = SongData::Endless, .hiddenBall = 4017}, 1);
    for (const bool wasFound : {false, true}) {
        // Sets the outcome directly instead of playing to the ball, as `NextRound` looks only at
        // the score to decide.
        run.score.foundBall = wasFound ? 4017 : 0;
        run.NextRound(everyBlock, 1, 1);
        EXPECT_EQ(wasFound ? 0 : 1, std::ranges::count(run.points, 4017, &NotePoint::ball));
    }
}

TEST(LevelRun, ABallThatLagsBehindTheFingerStillLands) {
    const auto land = [](float x, float lag) {
        LevelRun run;
        run.Start(Notes({{1000, 256, 0}, {2000, 256, 0}}), {}, 1);
        run.x = x;
        // The lag is the way from the ball to the finger. With the ball at 4 and a lag of -2 the
        // finger is at 2, which is near enough to save a landing that would fail without it.
        run.steering.lag = lag;
        return run.NextLanding(1)->result;
    };
    EXPECT_EQ(BlockHitResult::Good, land(4, -2));
    EXPECT_EQ(BlockHitResult::Dead, land(4, 0));
    EXPECT_EQ(BlockHitResult::Dead, land(6, -5)) << "the ball is too far away to slide onto the block";
    EXPECT_EQ(BlockHitResult::Perfect, land(0, 5)) << "a finger may leave the block early";
}

TEST(LevelRun, NotesTooCloseInTimeCauseNoFall) {
    // The notes share a time or go back in time and lie on opposite sides, yet all four must count
    // as landings.
    const auto result = Simulation::Simulate(Notes({{1000, 0, 0}, {1000, 512, 0}, {900, 0, 0}, {2000, 256, 0}}));
    EXPECT_EQ(4, result.landings);
    EXPECT_THAT(result.falls, testing::IsEmpty());
}

// Real charts have to be free of faults and playable without a single good landing, with all three
// stars in reach.
TEST(LevelRun, HarbourOfLampsCanBePlayedPerfectly) {
    for (const auto* name : {"harbour-of-lamps", "harbour-of-lamps-hard"}) {
        const Chart chart = ChartNamed(name);
        EXPECT_THAT(chart.faults, testing::IsEmpty()) << name;
        const auto result = Simulation::Simulate(chart.notes);
        EXPECT_THAT(result.falls, testing::IsEmpty()) << name;
        EXPECT_EQ(0, result.score.goodCount) << name;
        EXPECT_EQ(3, result.score.stars) << name;
    }
}
