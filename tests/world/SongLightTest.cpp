/*
 * Checks the light computed from a song's sound: `beat` flashes with drum hits and `held` rises
 * with long notes. The clips are generated here, so the time of each hit and note is known
 * exactly. The last test computes the light in the background, and has to run the jobs itself
 * until the result arrives.
 */
#include "world/SongLight.h"

#include "engine/Loop.h"
#include "engine/base/Job.h"
#include "engine/object/SceneObject.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numbers>

static std::shared_ptr<const Clip> LongNote(int seconds) {
    constexpr int rate = 48000;
    std::vector<float> samples(size_t(seconds * rate));
    for (size_t i = 0; i < samples.size(); ++i)
        samples[i] = 0.3f * std::sin(440 * 2 * std::numbers::pi_v<float> * float(i % rate) / rate);
    return Clip::FromFloats("note", rate, 1, samples);
}

/// Returns the light for four seconds of a low drum, two beats per second, then for four seconds of one long note.
static SongLight DrumThenTone() {
    constexpr int rate = 48000;
    std::vector<float> samples(8 * rate);
    for (size_t i = 0; i < samples.size(); ++i) {
        const float time = float(i) / rate, since = std::fmod(time, 0.5f), turn = 2 * std::numbers::pi_v<float> * time;
        // `since` restarts every half second, which makes a new hit that dies away quickly: after
        // 0.08 seconds about a third of it is left.
        samples[i] = time < 4 ? 0.8f * std::exp(-since / 0.08f) * std::sin(60 * turn) : 0.3f * std::sin(880 * turn);
    }
    return SongLight(*Clip::FromFloats("drum", rate, 1, samples));
}

TEST(SongLight, FlashesWithEachDrumBeat) {
    const SongLight light = DrumThenTone();
    for (float drum = 0.5f; drum < 4; drum += 0.5f) {
        EXPECT_GT(light.At(drum + 0.05f).beat, 0.6f) << drum;
        EXPECT_LT(light.At(drum - 0.05f).beat, 0.1f) << drum;
    }
    EXPECT_LT(light.At(6).beat, 0.1f);
    // Times before the start and after the end of the 8-second song are allowed and give no light.
    EXPECT_EQ(0, light.At(-1).beat);
    EXPECT_EQ(0, light.At(9).beat);
}

TEST(SongLight, RisesSlowlyWithALongNote) {
    const SongLight light = DrumThenTone();
    EXPECT_LT(light.At(3.9f).held, 0.1f);
    EXPECT_GT(light.At(6).held, 0.8f);
    EXPECT_LT(light.At(4.3f).held, 0.5f) << "the light rose too fast";
}

TEST(SongLight, IgnoresThePreviousSongIfItArrivesLate) {
    Loop::Reset();
    const auto owner = SceneObject::New("owner");
    SongLight light;
    // The 100-second song is requested first but takes more work, so its result can arrive after
    // that of the short one.
    light.Listen(*owner, LongNote(100));
    light.Listen(*owner, LongNote(2));
    while (light.At(1).tones[2] == 0) Job::Step();
    Job::Step(true);
    // The second song ends after 2 seconds, so any light at second 3 would come from the first.
    EXPECT_EQ(0, light.At(3).tones[2]) << "the light follows the longer song";
    Loop::Reset();
}
