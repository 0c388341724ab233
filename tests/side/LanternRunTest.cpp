/*
 * Tests the rules of a lantern run without windows or sound. Begin() gives a run the buffs of a
 * beam, starts it with a few notes and three lives, and PlayAt() then moves a clock through it and
 * collects the outcomes. Positions are distances from the lanterns, which the default line puts at
 * 0, so 0 lights them and 5 misses them. Calling Start() again resets the score and lives but
 * keeps the buffs, which some tests use to try several charts with one beam.
 */
#include "side/LanternRun.h"

#include "core/DebugSettings.h"

#include <gmock/gmock.h>

namespace {

// Equal start and end times make a short lantern; Long() below gives it a length.
ChartNote Note(float time, int line = 256) { return {.Line = line, .StartTime = time, .EndTime = time}; }
ChartNote Long(float time, float end) { return {.Line = 256, .StartTime = time, .EndTime = end}; }
ChartNote With(NoteType item, float time) {
    auto note = Note(time);
    note.NodeType = item;
    // A diamond note needs this block type as well. Set on a star, the same value makes the star
    // bring diamonds too.
    if (item == NoteType::Diamond) note.IsHit = int(BlockType::LongDiamonds);
    return note;
}

/// Starts a run with three lives.
LanternRun Begin(const Beam& beam, std::span<const ChartNote> notes) {
    // Many callers pass a temporary array, which is gone after their statement, so a run can't
    // refer to `notes` later on.
    LanternRun run;
    run.buffs = beam.buffs;
    run.Start(notes, 3);
    return run;
}

/// Plays up to `end` at 60 frames a second with the beam at `x`, and returns all outcomes. `move` can move the beam in
/// each frame.
std::vector<LanternRun::Outcome> PlayAt(LanternRun& run, float x, float end,
                                        const std::function<void(float)>& move = {}) {
    std::vector<LanternRun::Outcome> outcomes;
    // The clock starts at 0 in each call, even if the run was already played part of the way.
    for (float clock = 0; clock < end; clock += 1 / 60.0f) {
        // The position is reset in each frame and `move` comes after it, so `move` only has to
        // handle the moments when the beam is elsewhere.
        run.x = x;
        if (move) move(clock);
        while (auto outcome = run.Next(clock)) outcomes.push_back(*outcome);
    }
    return outcomes;
}

} // namespace

TEST(LanternRun, JudgesHowCloseAndHowLateTheBeamIs) {
    const struct {
        const char* what;
        float x, arrivesAt; // the beam is at `x` from `arrivesAt` seconds on
        LandingWidths widths;
        ScoreGrade grade;
    } cases[]{
        {"in the middle", 0.2f, -1, {}, ScoreGrade::PERFECTPLUS},
        {"near the middle", 0.9f, -1, {}, ScoreGrade::PERFECT},
        {"at the edge", -1.3f, -1, {}, ScoreGrade::GOOD},
        {"outside the beam", 1.6f, -1, {}, ScoreGrade::None},
        {"a ball widens the beam", 1.6f, -1, {.block = 1.2f}, ScoreGrade::GOOD},
        {"a little late", 0, 1.08f, {}, ScoreGrade::GOOD},
        {"too late", 0, 1.2f, {}, ScoreGrade::None},
    };
    // An arrival at -1 means that the beam is there from the start. The lantern is due at 1 s:
    // light at 1.08 s still counts, but only as good although the beam is in the middle, and at
    // 1.2 s the lantern is lost.
    for (const auto& c : cases) {
        LanternRun run = Begin(beams[1], std::array{Note(1)});
        run.widths = c.widths;
        const auto outcomes = PlayAt(run, c.x, 2, [&](float clock) {
            if (clock < c.arrivesAt) run.x = 5;
        });
        ASSERT_EQ(1u, outcomes.size()) << c.what;
        EXPECT_EQ(c.grade, outcomes[0].grade) << c.what;
        EXPECT_EQ(c.grade == ScoreGrade::None ? 2 : 3, run.score.lives) << c.what;
    }
}

TEST(LanternRun, PlayersAreSafeForAMomentAfterLosingALife) {
    LanternRun run =
        Begin(beams[1], std::array{Note(1), Note(1.5f), Note(2.2f), Note(2.8f), Note(3.4f), Note(5), Note(7)});
    // The misses at 1.5 s and 2.2 s fall into the safe time after the first one. The next safe
    // time, from 2.8 s to about 4.3 s, covers 3.4 s, so the last life goes at 5 s.
    PlayAt(run, 5, 3);
    EXPECT_EQ(1, run.score.lives) << "a life is lost at 1 s and, after 1.5 safe seconds, at 2.8 s";
    PlayAt(run, 5, 8);
    EXPECT_EQ(0, run.score.lives);
    EXPECT_TRUE(run.IsOver(8));
}

TEST(LanternRun, ALongLanternScoresWhileItIsInTheBeam) {
    LanternRun all, half;
    for (auto* run : {&all, &half}) run->Start(std::array{Long(1, 3), Note(2), Note(4)}, 3);
    EXPECT_EQ(2u, all.lanterns.size()) << "a note within a long lantern is part of it";
    PlayAt(all, 0, 5);
    // The beam leaves for the second half of the long lantern and is back in time for the one at 4
    // s, so only the long one can make a difference to the score.
    PlayAt(half, 0, 5, [&](float clock) {
        if (clock > 2 && clock < 3.5f) half.x = 4;
    });
    EXPECT_GT(all.score.total, half.score.total);
    EXPECT_EQ(3, half.score.lives) << "leaving a long lantern costs no life";
    EXPECT_EQ(Lantern::Lit, half.lanterns[0].state);
}

TEST(LanternRun, ALongLanternCanBeLitUntilItsEnd) {
    for (const float lightAt : {1.0f, 2.5f, 5.0f}) {
        LanternRun run = Begin(beams[1], std::array{Long(1, 3)});
        const auto outcomes = PlayAt(run, 0, 4, [&](float clock) {
            if (clock < lightAt) run.x = 5;
        });
        EXPECT_EQ(lightAt < 3 ? 3 : 2, run.score.lives) << "light from " << lightAt;
        // Light from 2.5 s leaves 0.5 s of moments, and light from 5 s comes after the end, where
        // max() turns -2 into 0. One moment more or less is allowed for the frame in which the
        // light arrives.
        EXPECT_NEAR(std::max(0.0f, 3 - lightAt) / LanternRun::MomentSeconds(),
                    std::ranges::count(outcomes, true, &LanternRun::Outcome::isMoment), 1);
    }
}

TEST(LanternRun, ALongLanternGetsSofterTowardsItsEnd) {
    const Lantern lantern{.time = 1, .end = 3};
    // Full loudness still holds a second before the end. It is down to 0.6 with 0.45 s left and
    // stops at 0.3, so the sound never fades out completely.
    EXPECT_EQ(1, lantern.Loudness(2));
    EXPECT_FLOAT_EQ(0.6f, lantern.Loudness(2.55f));
    EXPECT_FLOAT_EQ(0.3f, lantern.Loudness(3));
}

TEST(LanternRun, MissedStarsCostALifeAndMissedDiamondsDoNot) {
    LanternRun run = Begin(beams[1], std::array{With(NoteType::Diamond, 1), With(NoteType::Star, 3)});
    PlayAt(run, 5, 2);
    EXPECT_EQ(3, run.score.lives);
    PlayAt(run, 5, 4);
    EXPECT_EQ(2, run.score.lives);
    // A missed star is still counted as passed, but it starts no fever.
    EXPECT_EQ(1, run.score.stars);
    EXPECT_FALSE(run.InFever(4));
}

TEST(LanternRun, AMissedStarStillGivesItsDiamonds) {
    auto both = With(NoteType::Star, 2);
    both.IsHit = int(BlockType::LongDiamonds);
    for (const float x : {0.0f, 5.0f}) {
        const bool isLit = x == 0;
        LanternRun run = Begin(beams[1], std::array{With(NoteType::Diamond, 1), both, With(NoteType::Star, 3)});
        PlayAt(run, x, 4);
        // The two cases differ by the one diamond at 1 s, which has to be lit; the other five come
        // with the star at 2 s.
        EXPECT_EQ(isLit ? 6 : 5, run.score.diamonds) << "a missed star still brings its diamonds";
        EXPECT_EQ(2, run.score.stars);
        EXPECT_EQ(isLit ? 3 : 2, run.score.lives) << "only the star without diamonds costs a life";
    }
}

TEST(LanternRun, ThirtyPerfectLanternsInARowStartAFever) {
    std::vector<ChartNote> notes;
    for (int i = 1; i <= 40; ++i) notes.push_back(Note(float(i)));
    // There is no lantern at 0 s, so the first pass has no slip. In the second, the lantern at 5 s
    // breaks the row, and the 30 perfect ones are those from 6 s to 35 s.
    for (const float slipAt : {0.0f, 5.0f}) {
        LanternRun run;
        run.Start(notes, 3);
        EXPECT_FALSE(run.InFever(-2)) << "there is no fever before the song";
        EXPECT_EQ(0, run.FeverMeter(-2));
        const auto outcomes = PlayAt(run, 0, 40.5f, [&](float clock) {
            if (std::abs(clock - slipAt) < 0.3f) run.x = 1.3f; // this lantern is graded good instead of perfect
        });
        // With the slip, the fever starts at 35 s and has 4.5 of its 10 s left. Without it, the
        // fever ran from 30 s to 40 s, and the ten lanterns lit meanwhile already count towards
        // the next 30.
        EXPECT_NEAR(slipAt > 0 ? 4.5f / 10 : 10.0f / 30, run.FeverMeter(40.5f), 0.01f)
            << "the rest of the fever, or the progress to the next one";
        const auto begins = std::ranges::find(outcomes, true, &LanternRun::Outcome::startsFever);
        ASSERT_NE(outcomes.end(), begins);
        // Lanterns are numbered from 0, so the one at 30 s is 29 and the one at 35 s is 34.
        EXPECT_EQ(slipAt > 0 ? 34 : 29, begins->lantern);
        EXPECT_TRUE(run.InFever(notes[size_t(begins->lantern)].StartTime + 7));
        EXPECT_FALSE(run.InFever(notes[size_t(begins->lantern)].StartTime + 11));
    }
}

TEST(LanternRun, ABuffProlongsTheFeverWhereverItIsListed) {
    for (const auto& [buffs, lasts] : std::initializer_list<std::pair<std::vector<NoteBuff>, bool>>{
             {beams[2].buffs, true}, {{NoteBuff::FeverTime, NoteBuff::FeverScore}, true}, {beams[1].buffs, false}}) {
        LanternRun run =
            Begin({.name = "", .light = {}, .buffs = buffs}, std::array{With(NoteType::Star, 1), Note(20)});
        PlayAt(run, 0, 2);
        // The star at 1 s starts a fever that normally lasts until 11 s. So 8 s is inside it for
        // all beams, and 12 s only with the buff.
        EXPECT_TRUE(run.InFever(8));
        EXPECT_EQ(lasts, run.InFever(12));
    }
}

TEST(LanternRun, DarkLanternsMustStayDarkAndGreatOnesNeedMoreLight) {
    // This setting is global, so it must be switched off again below, or the other tests would get
    // dark and great lanterns too.
    DebugSettings::testsLanterns = true;
    const std::array notes{With(NoteType::Diamond, 1), Long(3, 5)};
    std::array<int, 3> lives{}, points{};
    for (size_t i = 0; i < beams.size(); ++i) {
        LanternRun run = Begin(beams[i], notes);
        PlayAt(run, 0, 6);
        lives[i] = run.score.lives;
        // Leaves out the dark lantern, which would otherwise end the run for two beams before the
        // long one could score.
        run.Start(std::span(notes).subspan(1), 3);
        PlayAt(run, 0, 6);
        points[i] = run.score.total;
        EXPECT_EQ(Lantern::Lit, run.lanterns[0].state);
        run.Start(notes, 3);
        // Stays away from the dark lantern and lights the long one from 4.5 s to 5 s. An ordinary
        // long lantern would accept that, a great one is lost, though without costing a life.
        PlayAt(run, 5, 6, [&](float clock) {
            if (clock > 4.5f) run.x = 0;
        });
        EXPECT_EQ(3, run.score.lives) << "the dark lantern stayed dark";
        EXPECT_EQ(Lantern::Lost, run.lanterns[1].state) << "half a second is not enough";
    }
    DebugSettings::testsLanterns = false;
    EXPECT_THAT(lives, testing::ElementsAre(3, 0, 0)) << "the first beam forgives dark lanterns";
    EXPECT_GT(points[1], points[2]) << "great lanterns count double";
}

TEST(LanternRun, EachBeamHelpsInItsOwnWay) {
    const std::array notes{With(NoteType::Star, 1), With(NoteType::Diamond, 2), Note(3)};
    std::array<int, 3> points{}, lives{};
    std::array<float, 3> feverFactors{};
    for (size_t i = 0; i < beams.size(); ++i) {
        LanternRun run = Begin(beams[i], notes);
        PlayAt(run, 0, 4);
        points[i] = run.score.total;
        // At 4 s the fever from the star at 1 s is still on, so this is the factor within a fever.
        feverFactors[i] = run.PointFactor({}, 4);
        EXPECT_EQ(1, run.score.stars);
        EXPECT_GT(run.score.diamonds, 0);
        run.Start(notes, 3);
        // Only the star at 1 s is missed here. The first beam forgives even that one.
        PlayAt(run, 5, 1.5f);
        lives[i] = run.score.lives;
    }
    EXPECT_GT(points[1], points[0]) << "only this beam scores points for stars and diamonds";
    EXPECT_GT(points[2], points[0]) << "the festive beam doubles the points again after a star";
    EXPECT_THAT(feverFactors, testing::ElementsAre(2, 2, 4));
    EXPECT_THAT(lives, testing::ElementsAre(3, 2, 2)) << "the first beam forgives misses before the first star";
    // The first lantern is lit and the second missed. Lighting an ordinary one leaves the
    // forgiveness in place, while a checkpoint ends it.
    for (const auto first : {NoteType::Normal, NoteType::CheckPoint}) {
        LanternRun run = Begin(beams[0], std::array{With(first, 1), Note(2)});
        PlayAt(run, 0, 3, [&](float clock) {
            if (clock > 1.5f) run.x = 5;
        });
        EXPECT_EQ(first == NoteType::Normal ? 3 : 2, run.score.lives)
            << "the first beam only forgives misses before a checkpoint";
    }
}
