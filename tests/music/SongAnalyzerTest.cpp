#include "music/SongAnalyzer.h"

#include "engine/base/Job.h"
#include "music/Rhythm.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {

using testing::SizeIs;

struct Kind {
    const char* name;
    float offBeat = 0.5f;    ///< where the second half of a beat begins
    double slowsDown = 0;    ///< in every second, by this share of a second
    float quietMiddle = 1;   ///< loudness of the middle third
    float loudness = 1;      ///< of everything
    float hiss = 0, pad = 0; ///< what sounds behind the band
    bool drums = true;
    int rate = 44100;
};

constexpr double seconds = 12;

Rhythm Play(const Kind& kind, double tempo) {
    constexpr float tune[] = {220, 330, 262, 294, 392, 247, 349};
    Rhythm rhythm(seconds, kind.rate);
    const auto at = [&](double beat) {
        const double time = beat * 60 / tempo;
        return time + kind.slowsDown * time * time / 2;
    };
    for (int beat = 0; at(beat) < seconds; ++beat) {
        if (kind.drums) {
            rhythm.Drum(at(beat), beat % 2 ? 180 : 60, beat % 2 ? 0.8f : 0.05f, 0.5f);
            rhythm.Drum(at(beat + kind.offBeat), 8000, 1, 0.08f, 0.03);
        }
        rhythm.Pluck(at(beat), tune[beat % 7], 0.2f);
        if (beat % 3 == 0) rhythm.Pluck(at(beat + kind.offBeat), tune[beat % 5], 0.2f);
    }
    if (kind.pad > 0) rhythm.Pad(110, kind.pad);
    rhythm.Fade(seconds / 3, seconds * 2 / 3, kind.quietMiddle);
    rhythm.Hiss(kind.hiss);
    rhythm.Fade(0, seconds, kind.loudness);
    return rhythm;
}

SongAnalysis Analyze(const Rhythm& rhythm) {
    JobSide side;
    return SongAnalyzer::AnalyzeSong(rhythm.Sound(), side).value();
}

TEST(SongAnalyzer, ItsProgressGoesOnWhereTheWorkBeforeEnded) {
    const Rhythm rhythm(20, 8000);
    JobSide side;
    side.progress = 0.6f;
    SongSound song = rhythm.Sound();
    song.read = [&, read = song.read](int64_t frame, int count, float* stereo) {
        EXPECT_NEAR(0.6 + 0.4 * double(frame) / double(song.frames), side.progress, 0.03);
        read(frame, count, stereo);
    };
    SongAnalyzer::AnalyzeSong(song, side);
}

TEST(SongAnalyzer, NotesFallWhereAListenerWouldTap) {
    const Kind kinds[] = {
        {.name = "band"},
        {.name = "swing", .offBeat = 0.667f},
        {.name = "flourishes", .offBeat = 0.3f},
        {.name = "slows down", .slowsDown = 0.01},
        {.name = "quiet middle", .quietMiddle = 0.1f},
        {.name = "quiet recording", .loudness = 0.02f},
        {.name = "old recording", .hiss = 0.03f},
        {.name = "strings behind a guitar", .pad = 0.1f, .drums = false},
        {.name = "telephone", .rate = 8000},
        {.name = "studio", .rate = 192000},
    };
    for (const auto& kind : kinds) {
        for (const double tempo : {60, 97, 141, 180}) {
            const Rhythm rhythm = Play(kind, tempo);
            const auto analysis = Analyze(rhythm);
            const auto isRight = [&](const Onset& onset) {
                return std::ranges::any_of(rhythm.begins,
                                           [&](double time) { return std::abs(time - onset.time) < 0.03; });
            };
            const auto& onsets = analysis.all.onsets;
            const double right = double(std::ranges::count_if(onsets, isRight)) / double(onsets.size());
            EXPECT_GE(right, 0.95) << kind.name << " at " << tempo;
            EXPECT_GE(double(onsets.size()), 0.7 * tempo / 60 * seconds) << kind.name << " at " << tempo;
            for (size_t i = 1; i < onsets.size(); ++i)
                EXPECT_GE(onsets[i].time - onsets[i - 1].time, 0.15f) << kind.name << " at " << tempo;
        }
    }
}

TEST(SongAnalyzer, AStrummedChordBeginsWithItsFirstString) {
    Rhythm guitar(seconds);
    for (double time = 0; time < seconds; time += 0.5)
        for (const int string : {0, 1, 2, 3})
            guitar.Pluck(time + 0.01 * string, 110 * float(string + 2), 0.06f * float(string + 1), 0.4);
    const auto analysis = Analyze(guitar);
    EXPECT_THAT(analysis.all.onsets, SizeIs(testing::Ge(20)));
    for (const auto& onset : analysis.all.onsets)
        EXPECT_NEAR(std::round(onset.time * 2) / 2, onset.time, 0.02) << onset.time;
}

TEST(SongAnalyzer, ChordsThatRingIntoEachOtherLoseNoBeat) {
    for (const double tempo : {120, 150, 180}) {
        Rhythm piano(30);
        const double half = 30 / tempo;
        for (int i = 0; i * half < 30; ++i) {
            for (const float pitch : {220 + 25 * float(i % 7), 330 + 40 * float(i % 5)})
                piano.Pluck(i * half, pitch, 0.1f, 0.4);
            if (i % 2 == 0) piano.Pluck(i * half, 110 + 20 * float(i % 3), 0.15f, 0.4);
        }
        const auto analysis = Analyze(piano);
        int beats = 0, tapped = 0;
        for (double time = 2; time < 28; time += 2 * half, ++beats)
            tapped += std::ranges::any_of(analysis.all.onsets, [&](auto& o) { return std::abs(o.time - time) < 0.05; });
        EXPECT_GE(tapped, 0.85 * beats) << tempo;
    }
}

} // namespace
