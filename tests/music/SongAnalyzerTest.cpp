/*
 * Composes songs with Rhythm, analyzes them and compares the onsets and beats found with the times
 * at which sounds were really placed. Most tests follow the same path: a loop adds drums and
 * plucks, Analyze runs the analyzer, and the results must lie within a few hundredths of a second
 * of the truth. The limits are mostly fractions, not exact counts, so the analyzer may miss a few
 * notes. Rhythm draws its noise from a fixed seed, which makes each song the same in every run.
 */
#include "music/SongAnalyzer.h"

#include "engine/base/Job.h"
#include "music/Rhythm.h"
#include "music/RhythmEventProvider.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>
#include <set>

namespace {

using testing::SizeIs;

// Describes how Play varies its basic song. The defaults give a steady, loud band with drums, so a
// test case names only what differs.
struct Kind {
    const char* name;
    float offBeat = 0.5f;         ///< when the off-beat sounds, as a fraction of a beat
    double slowdownPerSecond = 0; ///< fraction by which the beats get longer per second
    float quietMiddle = 1;        ///< volume of the middle third
    float loudness = 1;           ///< volume of the whole song
    float hiss = 0, pad = 0;      ///< volumes of noise and of a sustained chord
    bool hasDrums = true;
    int rate = 44100;
};

constexpr double seconds = 12;

// Mixes drums, a seven-note tune and optional disturbances into a song of 12 seconds. Sounds are
// added first and volumes changed afterwards, because ScaleVolume affects only what is already in
// the samples.
Rhythm Play(const Kind& kind, double tempo) {
    constexpr float tune[] = {220, 330, 262, 294, 392, 247, 349};
    Rhythm rhythm(seconds, kind.rate);
    const auto at = [&](double beat) {
        const double time = beat * 60 / tempo;
        // The beat length grows in proportion to time, so its sum grows with the square. With a
        // slowdown of 0.01, a beat due at 10 s sounds at 10 + 0.01 * 100 / 2 = 10.5 s.
        return time + kind.slowdownPerSecond * time * time / 2;
    };
    for (int beat = 0; at(beat) < seconds; ++beat) {
        if (kind.hasDrums) {
            rhythm.Drum(at(beat), beat % 2 ? 180 : 60, beat % 2 ? 0.8f : 0.05f, 0.5f);
            // With noise at 1 the tone is multiplied by 0, so the pitch of 8000 has no effect
            // here.
            rhythm.Drum(at(beat + kind.offBeat), 8000, 1, 0.08f, 0.03);
        }
        rhythm.Pluck(at(beat), tune[beat % 7], 0.2f);
        if (beat % 3 == 0) rhythm.Pluck(at(beat + kind.offBeat), tune[beat % 5], 0.2f);
    }
    if (kind.pad > 0) rhythm.Pad(110, kind.pad);
    rhythm.ScaleVolume(seconds / 3, seconds * 2 / 3, kind.quietMiddle);
    // Comes after the quiet middle, so the hiss stays equally loud there and covers more of the
    // music. The last scaling then changes music and hiss alike.
    rhythm.Hiss(kind.hiss);
    rhythm.ScaleVolume(0, seconds, kind.loudness);
    return rhythm;
}

// The sound reads directly from the samples of `rhythm`, which therefore has to outlive the
// analysis. A missing result makes value() throw and the test fail.
SongAnalysis Analyze(const Rhythm& rhythm) {
    JobStatus status;
    return SongAnalyzer::AnalyzeSong(rhythm.Sound(), status).value();
}

// Decoding is taken to have filled the first 0.6 of the progress, and the analysis must spread the
// remaining 0.4 over the frames it reads. Halfway through the song, that is 0.8.
TEST(SongAnalyzer, ProgressContinuesAfterDecoding) {
    const Rhythm rhythm(20, 8000);
    JobStatus status;
    status.progress = 0.6f;
    SongSound song = rhythm.Sound();
    // The capture copies the old reader before the assignment replaces it. Calling song.read
    // inside would make the function call itself.
    song.read = [&, read = song.read](int64_t frame, int count, float* stereo) {
        EXPECT_NEAR(0.6 + 0.4 * double(frame) / double(song.frames), status.progress, 0.03);
        read(frame, count, stereo);
    };
    SongAnalyzer::AnalyzeSong(song, status);
}

TEST(SongAnalyzer, EachBandFindsItsOwnSounds) {
    Rhythm rhythm(10);
    // Odd seconds get a pure tone of 60 Hz, even seconds one of 9000 Hz with a little noise, so
    // that each band should hear four of the eight drums.
    for (int i = 1; i < 9; ++i) rhythm.Drum(i, i % 2 ? 60 : 9000, i % 2 ? 0 : 0.1f, 0.5f, 0.05);
    JobStatus status;
    const auto song =
        SongAnalyzer::AnalyzeSong(rhythm.Sound(), status, {{"bass", 0, 10}, {"cymbals", 300, 900}}).value();
    // Rounds onsets to whole seconds. The set merges several onsets of the same drum, so only the
    // places matter and not how many were found.
    const auto secondsIn = [&](size_t band) {
        std::set<long> times;
        for (const auto& onset : song.bands.at(band).heard.onsets)
            times.insert(std::lround(float(onset.index) * SongAnalyzer::frameSeconds));
        return times;
    };
    EXPECT_EQ((std::set<long>{1, 3, 5, 7}), secondsIn(0));
    EXPECT_EQ((std::set<long>{2, 4, 6, 8}), secondsIn(1));

    RhythmEventProvider events;
    std::map<std::string, int> heard;
    events.onOnset.Add([&](std::string_view band, Onset) { ++heard[std::string(band)]; });
    events.Start(song);
    // One update across the whole song must deliver each onset, under the name of its band or as
    // "all" for the full sound.
    events.Update(10);
    EXPECT_EQ(int(song.bands[0].heard.onsets.size()), heard["bass"]);
    EXPECT_EQ(int(song.bands[1].heard.onsets.size()), heard["cymbals"]);
    EXPECT_EQ(int(song.all.onsets.size()), heard["all"]);
}

TEST(SongAnalyzer, PutsNotesWhereAListenerWouldTap) {
    const Kind kinds[] = {
        {.name = "band"},
        {.name = "swing", .offBeat = 0.667f},
        {.name = "flourishes", .offBeat = 0.3f},
        {.name = "slows down", .slowdownPerSecond = 0.01},
        {.name = "quiet middle", .quietMiddle = 0.1f},
        {.name = "quiet recording", .loudness = 0.02f},
        {.name = "old recording", .hiss = 0.03f},
        {.name = "strings behind a guitar", .pad = 0.1f, .hasDrums = false},
        {.name = "telephone", .rate = 8000},
        {.name = "studio", .rate = 192000},
    };
    for (const auto& kind : kinds) {
        // Tempos in beats per minute, from one beat a second to three.
        for (const double tempo : {60, 97, 141, 180}) {
            const Rhythm rhythm = Play(kind, tempo);
            const auto analysis = Analyze(rhythm);
            const auto isRight = [&](const Onset& onset) {
                return std::ranges::any_of(rhythm.soundStarts,
                                           [&](double time) { return std::abs(time - onset.time) < 0.03; });
            };
            const auto& onsets = analysis.all.onsets;
            // Without any onsets this is 0 / 0, which is not a number and fails the comparison
            // below.
            const double right = double(std::ranges::count_if(onsets, isRight)) / double(onsets.size());
            EXPECT_GE(right, 0.95) << kind.name << " at " << tempo;
            // Keeps the analyzer from passing with a few certain notes. At tempo 60 the song has
            // 12 beats, and 0.69 * 12 = 8.28 asks for at least 9 onsets.
            EXPECT_GE(double(onsets.size()), 0.69 * tempo / 60 * seconds) << kind.name << " at " << tempo;
            for (size_t i = 1; i < onsets.size(); ++i)
                EXPECT_GE(onsets[i].time - onsets[i - 1].time, 0.15f) << kind.name << " at " << tempo;
        }
    }
}

/// Returns the fraction of beats that have an onset. There is a beat every `step` seconds.
double Tapped(const SongAnalysis& analysis, double from, double to, double step) {
    int beats = 0, tapped = 0;
    // `to` itself is excluded, and `from` must lie on a beat and before `to`, or the fraction
    // means nothing.
    for (double time = from; time < to; time += step, ++beats)
        tapped += std::ranges::any_of(analysis.all.onsets, [&](auto& o) { return std::abs(o.time - time) < 0.05; });
    return double(tapped) / beats;
}

// Checks both directions: beats need an onset nearby, and onsets need a sound nearby. The first
// five beats and the last second are left out of the first check only.
TEST(SongAnalyzer, EveryBeatHasANoteAndEveryNoteASound) {
    constexpr double length = 30, beat = 0.48;
    const struct {
        const char* name;
        int bar;
        std::vector<double> between; ///< when hi-hats sound between two beats, as fractions of a beat
        bool hasTune;
    } kinds[] = {
        {"waltz", 3, {}, true},           {"swung waltz", 3, {2 / 3.0}, true}, {"swing", 4, {2 / 3.0}, true},
        {"drums alone", 4, {0.5}, false}, {"slow drums alone", 4, {}, false},
    };
    for (const auto& kind : kinds) {
        Rhythm song(length);
        for (int i = 0; i * beat < length; ++i) {
            const bool isFirst = i % kind.bar == 0;
            song.Drum(i * beat, isFirst ? 60 : 180, isFirst ? 0.05f : 0.7f, 0.4f);
            // The first beat of a bar is low. The others rise by 20 Hz from bar to bar and start
            // again after four bars: 220, 240, 260, 280.
            if (kind.hasTune) song.Pluck(i * beat, isFirst ? 110 : 220 + 20 * float(i / kind.bar % 4), 0.2f);
            for (const double part : kind.between) song.Drum((i + part) * beat, 8000, 1, 0.15f, 0.03);
        }
        const auto analysis = Analyze(song);
        EXPECT_GE(Tapped(analysis, 5 * beat, length - 1, beat), 0.9) << kind.name;
        const auto isHeard = [&](const Onset& onset) {
            return std::ranges::any_of(song.soundStarts,
                                       [&](double time) { return std::abs(time - onset.time) < 0.05; });
        };
        EXPECT_TRUE(std::ranges::all_of(analysis.all.onsets, isHeard)) << kind.name;
    }
}

// Halfway through, the noisy drum moves from the beat to the middle between beats, while kick,
// bass and chords stay. The beats found must not move along with it.
TEST(SongAnalyzer, KeepsTheBeatWhenDrumsAccentOffBeats) {
    constexpr double length = 80, beat = 0.44;
    Rhythm song(length);
    for (int i = 0; i * beat < length; ++i) {
        // A bool that counts as 0 or 1 below: after 40 s the noisy drum comes 0.5 * 0.44 = 0.22 s
        // later.
        const bool isOff = i * beat > length / 2;
        song.Pluck(i * beat, i % 2 ? 110 : 82.5f, 0.2f, 0.3);
        song.Drum(i * beat, 60, 0.05f, 0.4f);
        song.Drum((i + 0.5 * isOff) * beat, 5000, 1, 0.3f, 0.1);
        for (const float third : {1.0f, 1.25f, 1.5f})
            song.Pluck(i * beat, 220 * third * (i / 4 % 2 ? 1.125f : 1), 0.08f, 0.4);
        song.Pluck((i + 0.5) * beat, 220, 0.08f, 0.1);
    }
    const auto analysis = Analyze(song);
    // The remainder is the signed distance to the nearest beat, so 0.43 s gives -0.01. An off-beat
    // is 0.22 s away and can't pass.
    const auto isOnBeat = [&](const Beat& one) { return std::abs(std::remainder(one.time, beat)) < 0.07; };
    const auto& beats = analysis.beatTracker.beats();
    EXPECT_GE(double(std::ranges::count_if(beats, isOnBeat)), 0.95 * double(beats.size()));
}

// Each part is a string with one character per step, where x plays a sound, and repeats when it
// ends. The first kind has 4 steps of 0.12 s to a beat, which makes 0.48 s.
TEST(SongAnalyzer, FollowsTheDrumDespiteOtherRhythms) {
    constexpr double length = 40;
    const struct {
        const char* name;
        double stepSeconds;
        int stepsPerBeat;
        std::string drum, snare, hat, guitar;
    } kinds[] = {
        {"open hi-hats between the beats", 0.12, 4, "x...x...x...x...", "....x.......x...", "..x...x...x...x.",
         "..x..x....x..x.."},
        {"mostly off the beat", 0.14, 4, "x...x...x...x...", "", ".xx..xx..xx..xx.", ".xx.xx.x.xx.xx.x"},
        {"six eighths, equally loud", 0.27, 3, "x.....", "...x..", "xxxxxx", "xxxxxx"},
    };
    for (const auto& kind : kinds) {
        Rhythm song(length);
        // An empty part is silent. It needs its own check, since the remainder of a division by a
        // size of 0 is undefined.
        const auto plays = [](const std::string& part, size_t i) {
            return !part.empty() && part[i % part.size()] == 'x';
        };
        for (size_t i = 0; double(i) * kind.stepSeconds < length; ++i) {
            const double time = double(i) * kind.stepSeconds;
            // Changes the root with each repetition of the drum part. i / size % 4 * 5 % 12 gives
            // 0, 5, 10 and 3 semitones, then starts over.
            const float pitch = 220 * std::pow(2.0f, float(i / kind.drum.size() % 4 * 5 % 12) / 12);
            if (plays(kind.drum, i)) song.Drum(time, 55, 0.05f, 0.5f);
            if (plays(kind.snare, i)) song.Drum(time, 180, 0.8f, 0.3f);
            if (plays(kind.hat, i)) song.Drum(time, 8000, 1, 0.15f, 0.05);
            if (plays(kind.guitar, i)) song.Pluck(time, pitch * (i % 3 ? 1.5f : 1), 0.15f, 0.1);
        }
        const auto analysis = Analyze(song);
        const double beat = kind.stepsPerBeat * kind.stepSeconds;
        EXPECT_GE(Tapped(analysis, 5 * beat, length - 2, beat), 0.94) << kind.name;
        const auto isOnBeat = [&](const Beat& one) { return std::abs(std::remainder(one.time, beat)) < 0.07; };
        const auto& beats = analysis.beatTracker.beats();
        EXPECT_GE(double(std::ranges::count_if(beats, isOnBeat)), 0.9 * double(beats.size())) << kind.name;
    }
}

// The song is 16 bars played twice, so a bar can be compared with the one 16 bars earlier. Calm
// bars have 4 sounds and busy ones 16.
TEST(SongAnalyzer, RepeatedMusicRepeatsItsNotesAndBusyMusicHasMore) {
    constexpr double beat = 0.5, bar = 4 * beat;
    constexpr int bars = 32;
    // eight calm bars, eight busy ones, then both again
    Rhythm song(bars * bar);
    for (int i = 0; i < bars; ++i) {
        const bool isBusy = i / 8 % 2 == 1;
        const float root = 110 * std::pow(2.0f, float(i % 4 * 5 % 12) / 12);
        for (int part = 0; part < 16; part += isBusy ? 1 : 4) {
            song.Drum(i * bar + part * beat / 4, 180, 0.5f, 0.3f, 0.05);
            song.Pluck(i * bar + part * beat / 4, root * float(1 + part % 3), 0.2f, 0.1);
        }
    }
    const auto analysis = Analyze(song);
    std::vector<std::vector<int>> places(bars);
    // Adding 0.05 s keeps a note found slightly early in its own bar: 3.97 s becomes 4.02 s and
    // falls into bar 2, not 1. The clamp keeps late onsets inside the vector.
    for (const auto& onset : analysis.all.onsets)
        places[size_t(std::clamp(int((onset.time + 0.05) / bar), 0, bars - 1))].push_back(onset.place);
    int same = 0;
    size_t calm = 0, busy = 0;
    // Leaves out the first and last bar of the repetition. Seven calm bars (17 to 23) and seven
    // busy ones (24 to 30) remain, so their totals can be compared directly.
    for (size_t i = 17; i < 31; ++i) {
        same += places[i] == places[i - 16];
        (i < 24 ? calm : busy) += places[i].size();
    }
    EXPECT_GE(same, 11) << "of 14 bars";
    EXPECT_GE(busy, calm * 3 / 2);
}

// Soft and loud passages of 16 s take turns, beginning with a soft one. The rhythm is the same in
// both, so extra notes must come from the volume and not from more sounds.
TEST(SongAnalyzer, LoudPassagesGetMoreNotesThanSoftOnes) {
    constexpr double passage = 16, quarter = 0.25;
    Rhythm song(4 * passage);
    for (int i = 0; i * quarter < 4 * passage; ++i) {
        const bool isLoud = int(i * quarter / passage) % 2 == 1;
        song.Drum(i * quarter, i % 4 ? 180 : 60, i % 4 ? 0.5f : 0.05f, i % 4 ? 0.2f : 0.4f, 0.05);
        song.Pluck(i * quarter, (isLoud ? 220.0f : 165.0f) * float(1 + i % 3), 0.2f, 0.1);
    }
    for (const int soft : {0, 2}) song.ScaleVolume(soft * passage, (soft + 1) * passage, 0.4f);
    int notes[2] = {};
    for (const auto& onset : Analyze(song).all.onsets) ++notes[int(onset.time / passage) % 2];
    // At least an eighth more, in whole numbers: 80 soft notes ask for 90 loud ones.
    EXPECT_GE(notes[1], notes[0] * 9 / 8);
}

// Four strings follow each other by 0.01 s, and each is louder than the one before. An onset
// placed at the last and loudest string would be 0.03 s late, outside the tolerance of 0.02.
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

// The notes fade slowly enough to ring into the following ones, so beats have no silence before
// them. Only the bass, on every second note, tells beats from the notes between them.
TEST(SongAnalyzer, FindsBeatsUnderRingingChords) {
    for (const double tempo : {120, 150, 180}) {
        Rhythm piano(30);
        const double half = 30 / tempo;
        for (int i = 0; i * half < 30; ++i) {
            for (const float pitch : {220 + 25 * float(i % 7), 330 + 40 * float(i % 5)})
                piano.Pluck(i * half, pitch, 0.1f, 0.4);
            if (i % 2 == 0) piano.Pluck(i * half, 110 + 20 * float(i % 3), 0.15f, 0.4);
        }
        const auto analysis = Analyze(piano);
        // 2 s is a whole number of beats at each tempo (4, 5 and 6), so the search starts on a
        // beat.
        EXPECT_GE(Tapped(analysis, 2, 28, 2 * half), 0.85) << tempo;
    }
}

} // namespace
