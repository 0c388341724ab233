/*
 * Feeds hand-made onsets into the chart maker and checks the notes that come out, either after
 * single steps such as PickNotes() and KeepInReach() or after the whole of MakeChart(). Onsets are
 * given in seconds, while the start times of draft notes are in milliseconds. Random sources have
 * fixed seeds, so a failure can be repeated.
 */
#include "music/ChartMaker.h"

#include "engine/base/Random.h"
#include "music/NoteFileWriter.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {

using testing::Each;
using testing::ElementsAre;
using testing::Field;

Onset At(float seconds, float strength = 10, int rank = 0) {
    return {.index = int(seconds * 30), .strength = strength, .rank = rank, .time = seconds};
}

// Starts at 1.1 s because onsets in the first second are dropped. Onset i is at 1.1 + gap * i, so
// with a gap of 0.5 s the hundredth one is at 50.6 s.
std::vector<Onset> Steady(int count, float gap, float strength = 10, int rank = 0) {
    std::vector<Onset> onsets;
    for (int i = 0; i < count; ++i) onsets.push_back(At(1.1f + gap * float(i), strength, rank));
    return onsets;
}

std::vector<int> Stars(const std::vector<DraftNote>& notes) {
    std::vector<int> times;
    for (const auto& note : notes)
        if (note.Item == "Star") times.push_back(note.StartTime);
    return times;
}

std::vector<int> Sections(const std::vector<DraftNote>& notes) {
    std::vector<int> times;
    for (const auto& note : notes)
        if (note.IsHit == BlockType::Long) times.push_back(note.StartTime);
    return times;
}

TEST(ChartMaker, KeepsTheStrongerOfTwoCloseOnsets) {
    // In a song of 60 s, 0.9 s and 58.5 s are too near the ends. In the last case 1.2625 s is just
    // 22.5 ms after the dropped onset but 62.5 ms after the kept one, so the distance has to be
    // measured from the last note that was kept.
    const std::tuple<const char*, std::vector<Onset>, std::vector<int>> cases[] = {
        {"too early and too late", {At(0.9f), At(1.5f), At(58.5f)}, {1500}},
        {"a stronger onset replaces the one before", {At(1.2f, 5), At(1.24f, 9)}, {1240}},
        {"a weaker onset leaves room for the next", {At(1.2f, 9), At(1.24f, 5), At(1.2625f, 4)}, {1200, 1262}},
    };
    RandomSource random(1);
    for (const auto& [name, onsets, expected] : cases) {
        std::vector<int> times;
        for (const auto& note : ChartMaker::PickNotes(onsets, 60, random)) times.push_back(note.StartTime);
        EXPECT_EQ(expected, times) << name;
    }
}

TEST(ChartMaker, UpToSixCloseNotesShareALane) {
    RandomSource random(1);
    auto notes = ChartMaker::PickNotes(Steady(9, 0.2f), 60, random);
    // Gives each note a lane of its own, so that the lane afterwards tells which note it was taken
    // from: six notes share the lane of note 0, then a new group begins with note 6.
    for (size_t i = 0; i < notes.size(); ++i) notes[i].Line = int(i);
    ChartMaker::DecorateNotes(notes, random);
    std::vector<int> lanes;
    for (const auto& note : notes) lanes.push_back(note.Line);
    EXPECT_THAT(lanes, ElementsAre(0, 0, 0, 0, 0, 0, 6, 6, 6));
    notes.erase(notes.begin());
    EXPECT_THAT(notes, Each(Field(&DraftNote::IsHit, BlockType::Half)));
}

TEST(ChartMaker, SoftSongsHaveAccentsToo) {
    auto onsets = Steady(80, 0.5f, 8);
    for (size_t i = 0; i < onsets.size(); i += 8) {
        onsets[i].strength = 12;
        onsets[i].rank = 5;
    }
    RandomSource random(1);
    const auto notes = ChartMaker::MakeChart(onsets, 60, random);
    // Every eighth of 80 onsets is an accent, which makes ten. At least seven wide notes are
    // expected, although 12 would be weak in a loud song.
    const auto isWide = [](auto& note) { return note.IsHit == BlockType::Long || note.IsHit == BlockType::SmallLong; };
    EXPECT_GE(std::ranges::count_if(notes, isWide), 7);
}

TEST(ChartMaker, AFingerCanFollowTheRoad) {
    RandomSource random(5);
    const auto notes = ChartMaker::MakeChart(Steady(150, 0.3f), 60, random);
    for (size_t i = 1; i < notes.size(); ++i)
        if (notes[i].IsHit != BlockType::Long)
            ASSERT_LE(std::abs(notes[i].Line - notes[i - 1].Line), 256) << "at note " << i;
}

TEST(ChartMaker, AFingerCannotRestWhenBlocksSlide) {
    std::vector<DraftNote> notes(60);
    for (size_t i = 0; i < notes.size(); ++i) {
        notes[i].StartTime = 1000 * int(i);
        if (i % 4 == 3) notes[i].IsHit = BlockType::Sliding; // comes to the middle by itself
    }
    ChartMaker::KeepInReach(notes);
    // Of the 60 notes, 45 don't slide. At least ten of these must lie more than 160 from the
    // middle at 256, or resting would be enough to play the road.
    int missed = 0; // by a finger that rests in the middle
    for (const auto& note : notes) missed += note.IsHit != BlockType::Sliding && std::abs(note.Line - 256) > 160;
    EXPECT_GE(missed, 10);
}

TEST(ChartMaker, ARepeatedPhraseUsesTheSameLanes) {
    auto onsets = Steady(96, 0.4f);
    for (size_t i = 0; i < onsets.size(); ++i) onsets[i].place = int(i % 16);
    RandomSource random(3);
    const auto notes = ChartMaker::MakeChart(onsets, 60, random);
    std::set<int> lanes;
    for (size_t i = 16; i < notes.size(); ++i) {
        EXPECT_EQ(notes[i - 16].Line, notes[i].Line) << "at note " << i;
        lanes.insert(notes[i].Line);
    }
    // Without this check a road that stays in one lane would pass the comparison above.
    EXPECT_GE(lanes.size(), 3);
}

TEST(ChartMaker, SectionsStartWhereTheMusicChanges) {
    auto onsets = Steady(100, 0.5f, 20, 5);
    onsets[41].strength = 30; // an accent at 21.6 s
    RandomSource random(3);
    // The section asked for at 21 s starts at the accent at 21.6 s. The changes at 1, 24 and 59 s
    // bring no section, being close to the start, to the section before or to the end.
    EXPECT_THAT(Sections(ChartMaker::MakeChart(onsets, 60, random, {1, 21, 24, 40, 59})),
                ElementsAre(21600, testing::AllOf(testing::Ge(39000), testing::Le(41000))));
}

TEST(ChartMaker, LongSectionsAreDividedAtAccents) {
    // Accents come every 3 s from 1.1 s on. The change at 50 s therefore moves to the accent at
    // 49.1 s, and the other expected starts are accents too: 22.1 is 1.1 + 7 * 3.
    auto onsets = Steady(216, 0.5f, 8);
    for (size_t i = 0; i < onsets.size(); i += 6) {
        onsets[i].strength = 12;
        onsets[i].rank = 5;
    }
    RandomSource random(1);
    EXPECT_THAT(Sections(ChartMaker::MakeChart(onsets, 112, random, {50})), ElementsAre(22100, 49100, 70100, 91100));
}

TEST(ChartMaker, TheLastOfThreeStarsIsAtTheEnd) {
    auto lateEnd = Steady(40, 0.2f);
    lateEnd.push_back(At(57));
    // A chart has three stars or none. The first two may be 4 s off, but the last must be on the
    // last note: 40 notes with gaps of 0.2 s end at 8.9 s, so after the long pause it is at 57 s.
    const std::tuple<const char*, std::vector<Onset>, float, std::vector<int>> cases[] = {
        {"too few notes for a level", Steady(20, 2), 60, {}},
        {"steady", Steady(100, 0.5f), 60, {18100, 36100, 50600}},
        {"only close notes", Steady(280, 0.2f), 60, {17900, 35900, 56900}},
        {"accents everywhere", Steady(100, 0.5f, 60, 5), 60, {18100, 36100, 50600}},
        {"the music ends early", Steady(100, 0.5f), 200, {15100, 30100, 50600}},
        {"a long pause before the last note", lateEnd, 60, {8700, 8900, 57000}},
        {"no sounds at all", {}, 600, {}},
    };
    for (const auto& [name, onsets, seconds, expected] : cases) {
        for (const int seed : {1, 2, 3}) {
            RandomSource random(seed);
            const auto notes = ChartMaker::MakeChart(onsets, seconds, random);
            const auto stars = Stars(notes);
            ASSERT_EQ(expected.size(), stars.size()) << name;
            for (size_t i = 0; i < stars.size(); ++i) EXPECT_NEAR(expected[i], stars[i], 4000) << name;
            if (!stars.empty()) EXPECT_EQ(notes.back().StartTime, stars.back()) << name;
        }
    }
}

TEST(NoteFileWriter, ANameCannotBreakTheChart) {
    const std::vector<DraftNote> notes{
        {.Line = 128, .StartTime = 1234, .Item = "Star", .Action = "End", .IsHit = BlockType::Sliding}};
    // The first line holds the name and the second the column titles, so a line break in the name
    // would shift the table. Empty fields keep their tabs, which leaves one at the end of the row.
    EXPECT_EQ("two lines\n"
              "Line\tStartTime\tEndTime\tItem\tCondition\tAction\tSoundEffects\tVolume\tIsHit\tGunbolt\n"
              "128\t1234\t0\tStar\t\tEnd\t0\t1\t4\t\n",
              NoteFileWriter::Text("two\nlines", notes));
}

} // namespace
