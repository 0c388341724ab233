/*
 * Plays an artificial pulse through the event provider and checks that frames and beats are
 * reported once, even when time stands still, looks ahead or jumps. A second test saves such an
 * analysis and loads it again. Both rely on Pulse, whose peaks lie 15 frames apart, so the
 * expected frames can be worked out by hand.
 */
#include "music/RhythmEventProvider.h"

#include "music/DIYSongData.h"
#include "support/OwnFolder.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

/// Returns the analysis of a song with a beat every half second.
SongAnalysis Pulse(int frames) {
    std::vector<float> magnitude(size_t(frames), 10.0f);
    // A frame lasts a thirtieth of a second, so 15 frames make half a second.
    for (size_t i = 0; i < magnitude.size(); i += 15) magnitude[i] = 60;
    SongAnalysis song;
    song.totalFrames = frames;
    song.all = Analysis(magnitude);
    song.beatTracker = BeatTracker(song.all.flux, SongAnalyzer::frameSeconds);
    return song;
}

TEST(RhythmEventProvider, ReportsEveryFrameAndBeatOnce) {
    const auto song = Pulse(1800);
    RhythmEventProvider rhythm;
    std::vector<int> frames, quarters;
    std::vector<int> beats;
    rhythm.onFrameChanged.Add([&](int frame) { frames.push_back(frame); });
    rhythm.onSubBeat.Add([&](Beat, int quarter) { quarters.push_back(quarter); });
    rhythm.onBeat.Add([&](Beat beat) { beats.push_back(beat.index); });
    float progress = 0;
    rhythm.onUpdate.Add([&](float, float, float now) { progress = now; });

    rhythm.Start(song, 20.01f);
    rhythm.Update(20.05f);
    rhythm.Update(20.05f);
    rhythm.framesAhead = 3;
    // 20.09 s lies in frame 602, and looking 3 frames ahead reports up to 605. The next update, in
    // frame 603 without looking ahead, must not report 603 again.
    rhythm.Update(20.09f);
    rhythm.framesAhead = 0;
    rhythm.Update(20.12f);
    EXPECT_THAT(frames, ElementsAre(600, 601, 602, 603, 604, 605));

    rhythm.Update(22);
    ASSERT_EQ(4, beats.size());
    EXPECT_EQ(45, beats.back() - beats.front());
    const auto first = std::ranges::find(quarters, 0);
    EXPECT_THAT(std::vector(first, first + 5), ElementsAre(0, 1, 2, 3, 0));
    // Six frames after a beat is 6 / 15 = 0.4 of the way to the next one.
    rhythm.Update(float(beats.back() + 6) * SongAnalyzer::frameSeconds);
    EXPECT_NEAR(0.4, progress, 0.05);
    rhythm.Update(1000);
    EXPECT_EQ(1799, frames.back());
}

TEST(DIYSongData, ReloadsAnAnalysisUnlessTheLengthChanged) {
    const OwnFolder own;
    const auto song = Pulse(900);
    ASSERT_TRUE(DIYSongData::Save("夜 1.0", song));
    EXPECT_FALSE(DIYSongData::Load("夜 1.0", 901));
    const auto again = DIYSongData::Load("夜 1.0", 900);
    ASSERT_TRUE(again);
    EXPECT_EQ(song.all.flux, again->all.flux);
    EXPECT_EQ(song.all.onsets, again->all.onsets);
    EXPECT_EQ(song.beatTracker.BeatProgress(100.5f), again->beatTracker.BeatProgress(100.5f));
}

} // namespace
