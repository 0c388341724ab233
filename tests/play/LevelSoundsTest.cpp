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
            for (size_t i = 2; i < heard.size(); i += 2) {
                change += std::pow(heard[i] - heard[i - 2], 2.0f);
                strength += std::pow(heard[i], 2.0f);
            }
        }
        return change / strength;
    }
};

TEST_F(LevelSounds, LandingsAreAsLoudAsTheirNotes) {
    OpenLevel(1007);
    Settings::musicVolume = 0;
    for (auto& point : game()->run.points) point.volume = point.beginTime < 8 ? 0 : 1;
    Messages::LevelStart();
    EXPECT_EQ(0, LoudestWithin(7));
    EXPECT_GT(LoudestWithin(3), 0.01f);
}

TEST_F(LevelSounds, ExactLandingsSoundBrighter) {
    const float perfect = BrightnessOfLandings(0.6f), exact = BrightnessOfLandings(0);
    EXPECT_GT(exact, 1.1f * perfect);
}

} // namespace
