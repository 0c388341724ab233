/*
 * Listens to the sound the game puts out while a pilot plays, and checks how loud, how bright and
 * how punctual the landings are. Most checks turn the music off and read the last output after a
 * game step. The timing check instead plays the role of the sound card: it requests blocks of
 * sound itself and uses a click in the music as the mark to measure from.
 */
#include "core/Settings.h"
#include "engine/sound/Sound.h"
#include "support/Play.h"

namespace {

struct LevelSounds : Play {
    float LoudestWithin(float seconds) {
        float loudest = 0;
        for (float time = 0; time < seconds; time += 1 / 60.0f) {
            Step();
            for (const float sample : Sound::LastOutput()) loudest = std::max(loudest, std::abs(sample));
        }
        return loudest;
    }
    /// Plays without music and returns how much the sound changes from sample to sample, compared to its strength.
    float BrightnessOfLandings(float offCentre) {
        OpenLevel(1007);
        Settings::musicVolume = 0;
        pilot->offCentre = offCentre;
        Messages::LevelStart();
        float change = 0, strength = 0;
        for (int frame = 0; frame < 600; ++frame) {
            Step();
            const auto heard = Sound::LastOutput();
            // Left and right samples alternate, so a step of two stays in one channel. Starting at
            // 2 keeps `i - 2` inside the block.
            for (size_t i = 2; i < heard.size(); i += 2) {
                change += std::pow(heard[i] - heard[i - 2], 2.0f);
                strength += std::pow(heard[i], 2.0f);
            }
        }
        // Doubling the volume multiplies both sums by four and leaves the ratio unchanged. Silence
        // gives 0 / 0, which fails the comparison in the test.
        return change / strength;
    }
    /// Plays the first hop on a sound card that requests sound in advance. The music is a single click, on the first
    /// note. Returns what is heard after it. If `lastX` is set, the ball moves there at the last moment.
    std::vector<float> HeardAfterFirstNote(float offCentre, std::optional<float> lastX = {}) {
        constexpr int frames = 1024;
        OpenLevel(1007);
        Sound::Start(Sound::Card::Manual);
        const double note = game()->run.points[0].landTime;
        // The extra sample puts the click at index `note * rate`, exactly on the landing time.
        std::vector<float> click(size_t(note * Sound::rate) + 1);
        click.back() = 1;
        performance()->Use(Clip::FromFloats("click", Sound::rate, 1, click));
        pilot->offCentre = offCentre;
        Messages::LevelStart();
        std::vector<float> heard, request(2 * frames);
        for (double time = 0, next = 0; time < note + 0.2; time += 1 / 60.0) {
            // Blocks are requested before the game takes its step, so a block can reach past the
            // landing before the game knows how the hop ends.
            for (; next <= time; next += double(frames) / Sound::rate) {
                Sound::Fill(request, next);
                heard.insert(heard.end(), request.begin(), request.end());
            }
            Loop::Step(float(Sound::Elapsed(time)));
            if (lastX && performance()->now() > note - 0.03) game()->run.x = *lastX;
        }
        // The click must be the loudest sample heard. Skipping two samples passes it in both
        // channels and keeps left and right in order.
        return {std::ranges::max_element(heard) + 2, heard.end()};
    }
};

TEST_F(LevelSounds, LandingsAreAsLoudAsTheirNotes) {
    OpenLevel(1007);
    Settings::musicVolume = 0;
    // Mutes the notes of the first 8 seconds. The first 7 seconds must then be silent, and the
    // next 3 reach the audible notes.
    for (auto& point : game()->run.points) point.volume = point.beginTime < 8 ? 0 : 1;
    Messages::LevelStart();
    EXPECT_EQ(0, LoudestWithin(7));
    EXPECT_GT(LoudestWithin(3), 0.01f);
}

TEST_F(LevelSounds, ExactLandingsSoundBrighter) {
    const float perfect = BrightnessOfLandings(0.6f), exact = BrightnessOfLandings(0);
    EXPECT_GT(exact, 1.1f * perfect);
}

TEST_F(LevelSounds, LandingsSoundExactlyOnTheirNotes) {
    const auto loudest = [](const std::vector<float>& heard, double from, double to) {
        // Doubling after rounding to a whole frame makes the range start on a left sample.
        const auto at = [&](double seconds) { return heard.begin() + 2 * int(seconds * Sound::rate); };
        return *std::max_element(at(from), at(to));
    };
    const auto landed = HeardAfterFirstNote(2);
    EXPECT_GT(loudest(landed, 0, 0.003), 0.05f);
    EXPECT_LT(loudest(landed, 0.02, 0.1), loudest(landed, 0, 0.01)) << "the landing sounds twice";
    const auto fallen = HeardAfterFirstNote(9);
    EXPECT_EQ(0, loudest(fallen, 0, 0.02)) << "a fall sounds like a landing";
    // Here the ball is heading for a fall and is moved onto the block at the last moment; the next
    // check does the opposite. Sound prepared for the expected outcome has to be corrected in both
    // cases.
    EXPECT_GT(loudest(HeardAfterFirstNote(9, 0), 0, 0.06), 0.05f) << "a landing is silent";
    EXPECT_EQ(loudest(fallen, 0.08, 0.2), loudest(HeardAfterFirstNote(2, 9), 0.08, 0.2))
        << "a landing goes on after a fall";
}

TEST_F(LevelSounds, APauseStopsLandingsThatHaveNotSoundedYet) {
    // After 3 frames the landing is still waiting for its sound and the pause must silence it;
    // after 15 it has begun and may still be heard.
    for (const int framesAfterLanding : {3, 15}) {
        OpenLevel(1007);
        Settings::musicVolume = 0;
        Settings::musicDelay = 200; // landings sound after 12 frames
        Messages::LevelStart();
        ASSERT_TRUE(WaitUntil([] { return game()->run.score.combo > 0; }, 10));
        for (int frame = 0; frame < framesAfterLanding; ++frame) Step();
        Messages::LevelPause();
        EXPECT_EQ(framesAfterLanding > 12, LoudestWithin(0.3f) > 0) << framesAfterLanding;
    }
}

} // namespace
