#include "side/LanternRun.h"

#include "core/DebugSettings.h"

#include <gmock/gmock.h>

namespace {

ChartNote Note(float time, int line = 256) { return {.Line = line, .StartTime = time, .EndTime = time}; }
ChartNote Long(float time, float end) { return {.Line = 256, .StartTime = time, .EndTime = end}; }
ChartNote With(NoteType item, float time) {
    auto note = Note(time);
    note.NodeType = item;
    if (item == NoteType::Diamond) note.IsHit = int(BlockType::LongDiamonds);
    return note;
}

/// Starts a run with three lives.
LanternRun Begin(const Beam& beam, std::span<const ChartNote> notes) {
    LanternRun run;
    run.gifts = beam.gifts;
    run.Start(notes, 3);
    return run;
}

/// Plays up to `end` at 60 frames a second with the beam at `x`, and returns all answers. `move` can move the beam
/// first.
std::vector<LanternRun::Answer> PlayAt(LanternRun& run, float x, float end,
                                       const std::function<void(float)>& move = {}) {
    std::vector<LanternRun::Answer> answers;
    for (float clock = 0; clock < end; clock += 1 / 60.0f) {
        run.x = x;
        if (move) move(clock);
        while (auto answer = run.Next(clock)) answers.push_back(*answer);
    }
    return answers;
}

} // namespace

TEST(LanternRun, JudgesWhereTheBeamIsWhenTheLanternTouchesTheString) {
    const struct {
        const char* what;
        float x, comesAt; // the beam arrives at `comesAt`; below 0 it has always been there
        LandingWidths widths;
        ScoreGrade grade;
    } cases[]{
        {"in its middle", 0.2f, -1, {}, ScoreGrade::PERFECTPLUS},
        {"near it", 0.9f, -1, {}, ScoreGrade::PERFECT},
        {"at its edge", -1.3f, -1, {}, ScoreGrade::GOOD},
        {"beside it", 1.6f, -1, {}, ScoreGrade::None},
        {"a ball widens the beam", 1.6f, -1, {.block = 1.2f}, ScoreGrade::GOOD},
        {"a little late", 0, 1.08f, {}, ScoreGrade::GOOD},
        {"too late", 0, 1.2f, {}, ScoreGrade::None},
    };
    for (const auto& c : cases) {
        LanternRun run = Begin(beams[1], std::array{Note(1)});
        run.widths = c.widths;
        const auto answers = PlayAt(run, c.x, 2, [&](float clock) {
            if (clock < c.comesAt) run.x = 5;
        });
        ASSERT_EQ(1u, answers.size()) << c.what;
        EXPECT_EQ(c.grade, answers[0].grade) << c.what;
        EXPECT_EQ(c.grade == ScoreGrade::None ? 2 : 3, run.score.lives) << c.what;
    }
}

TEST(LanternRun, WhoHasLostALifeIsSafeForAMoment) {
    LanternRun run =
        Begin(beams[1], std::array{Note(1), Note(1.5f), Note(2.2f), Note(2.8f), Note(3.4f), Note(5), Note(7)});
    PlayAt(run, 5, 3);
    EXPECT_EQ(1, run.score.lives) << "at 1 and, after a second and a half, at 2.8";
    PlayAt(run, 5, 8);
    EXPECT_EQ(0, run.score.lives);
    EXPECT_TRUE(run.IsOver(8));
}

TEST(LanternRun, ALongLanternPaysAsLongAsItHasLight) {
    LanternRun all, half;
    for (auto* run : {&all, &half}) run->Start(std::array{Long(1, 3), Note(2), Note(4)}, 3);
    EXPECT_EQ(2u, all.lanterns.size()) << "what lies within it belongs to it";
    PlayAt(all, 0, 5);
    PlayAt(half, 0, 5, [&](float clock) {
        if (clock > 2 && clock < 3.5f) half.x = 4;
    });
    EXPECT_GT(all.score.total, half.score.total);
    EXPECT_EQ(3, half.score.lives) << "leaving it costs nothing";
    EXPECT_EQ(Lantern::Lit, half.lanterns[0].state);
}

TEST(LanternRun, ALongLanternWaitsForItsLight) {
    for (const float comes : {1.0f, 2.5f, 5.0f}) {
        LanternRun run = Begin(beams[1], std::array{Long(1, 3)});
        const auto answers = PlayAt(run, 0, 4, [&](float clock) {
            if (clock < comes) run.x = 5;
        });
        EXPECT_EQ(comes < 3 ? 3 : 2, run.score.lives) << "light from " << comes;
        EXPECT_NEAR(std::max(0.0f, 3 - comes) / LanternRun::Moment(),
                    std::ranges::count(answers, true, &LanternRun::Answer::isMoment), 1);
    }
}

TEST(LanternRun, ALongLanternSoundsSofterTowardsItsEnd) {
    const Lantern lantern{.time = 1, .end = 3};
    EXPECT_EQ(1, lantern.Loudness(2));
    EXPECT_FLOAT_EQ(0.6f, lantern.Loudness(2.55f));
    EXPECT_FLOAT_EQ(0.3f, lantern.Loudness(3));
}

TEST(LanternRun, AMissedStarCountsAndAMissedDiamondCostsNothing) {
    LanternRun run = Begin(beams[1], std::array{With(NoteType::Diamond, 1), With(NoteType::Star, 3)});
    PlayAt(run, 5, 2);
    EXPECT_EQ(3, run.score.lives);
    PlayAt(run, 5, 4);
    EXPECT_EQ(2, run.score.lives);
    EXPECT_EQ(1, run.score.stars);
    EXPECT_FALSE(run.IsFestive(4));
}

TEST(LanternRun, ThirtyPerfectOnesInARowBeginTheFestiveTime) {
    std::vector<ChartNote> notes;
    for (int i = 1; i <= 40; ++i) notes.push_back(Note(float(i)));
    for (const float slip : {0.0f, 5.0f}) {
        LanternRun run;
        run.Start(notes, 3);
        EXPECT_FALSE(run.IsFestive(-2)) << "before the song";
        EXPECT_EQ(0, run.FeverRate(-2));
        const auto answers = PlayAt(run, 0, 39.5f, [&](float clock) {
            if (std::abs(clock - slip) < 0.3f) run.x = 1.3f; // makes this one merely good
        });
        EXPECT_NEAR(slip > 0 ? 3.5f / 8 : 9.0f / 30, run.FeverRate(39.5f), 0.01f) << "left of it, or towards the next";
        const auto begins = std::ranges::find(answers, true, &LanternRun::Answer::celebrates);
        ASSERT_NE(answers.end(), begins);
        EXPECT_EQ(slip > 0 ? 34 : 29, begins->lantern);
        EXPECT_TRUE(run.IsFestive(notes[size_t(begins->lantern)].StartTime + 7));
        EXPECT_FALSE(run.IsFestive(notes[size_t(begins->lantern)].StartTime + 9));
    }
}

TEST(LanternRun, DarkLanternsStayDarkAndGreatOnesWantMuchLight) {
    DebugSettings::TestBomb = true;
    const std::array notes{With(NoteType::Diamond, 1), Long(3, 5)};
    std::array<int, 3> lives{}, points{};
    for (size_t i = 0; i < beams.size(); ++i) {
        LanternRun run = Begin(beams[i], notes);
        PlayAt(run, 0, 6);
        lives[i] = run.score.lives;
        run.Start(std::span(notes).subspan(1), 3);
        PlayAt(run, 0, 6);
        points[i] = run.score.total;
        EXPECT_EQ(Lantern::Lit, run.lanterns[0].state);
        run.Start(notes, 3);
        PlayAt(run, 5, 6, [&](float clock) {
            if (clock > 4.5f) run.x = 0;
        });
        EXPECT_EQ(3, run.score.lives) << "the dark one was left alone";
        EXPECT_EQ(Lantern::Lost, run.lanterns[1].state) << "half a second is not enough";
    }
    DebugSettings::TestBomb = false;
    EXPECT_THAT(lives, testing::ElementsAre(3, 0, 0)) << "the first forgives dark ones";
    EXPECT_GT(points[1], points[2]) << "great ones count double";
}

TEST(LanternRun, EachBeamHelpsInItsOwnWay) {
    const std::array notes{With(NoteType::Star, 1), With(NoteType::Diamond, 2), Note(3)};
    std::array<int, 3> points{}, lives{};
    for (size_t i = 0; i < beams.size(); ++i) {
        LanternRun run = Begin(beams[i], notes);
        PlayAt(run, 0, 4);
        points[i] = run.score.total;
        EXPECT_EQ(1, run.score.stars);
        EXPECT_GT(run.score.diamonds, 0);
        run.Start(notes, 3);
        PlayAt(run, 5, 1.5f);
        lives[i] = run.score.lives;
    }
    EXPECT_GT(points[1], points[0]) << "treasures count";
    EXPECT_GT(points[2], points[0]) << "after a star all count double";
    EXPECT_THAT(lives, testing::ElementsAre(3, 2, 2)) << "the first forgives until a star has come";
    for (const auto first : {NoteType::Normal, NoteType::CheckPoint}) {
        LanternRun run = Begin(beams[0], std::array{With(first, 1), Note(2)});
        PlayAt(run, 0, 3, [&](float clock) {
            if (clock > 1.5f) run.x = 5;
        });
        EXPECT_EQ(first == NoteType::Normal ? 3 : 2, run.score.lives) << "or a checkpoint";
    }
}
