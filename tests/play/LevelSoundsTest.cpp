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
};

TEST_F(LevelSounds, LandingsAreAsLoudAsTheirNotes) {
    OpenLevel(1007);
    Settings::musicVolume = 0;
    for (auto& point : game()->run.points) point.volume = point.beginTime < 8 ? 0 : 1;
    Messages::LevelStart();
    EXPECT_EQ(0, LoudestWithin(7));
    EXPECT_GT(LoudestWithin(3), 0.01f);
}

} // namespace
