#include "data/WeaponTable.h"
#include "engine/sound/AudioFile.h"
#include "engine/store/Files.h"
#include "music/Spectrum.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numbers>
#include <set>

namespace {

/// Returns the names of all landing sounds, for every ball and every block set.
std::set<std::string> LandingSounds() {
    std::set<std::string> names, files;
    for (const auto& ball : WeaponTable::Instance().Rows())
        for (const auto& name : ball.LandingSounds()) names.insert(name);
    for (const auto& blocks : BlockTable::Instance().Rows()) names.insert(blocks.HitSounds);
    names.erase("");
    for (const auto& name : names)
        for (const auto& file : Files::List(Files::Assets("sounds"), name + "-?.flac"))
            files.insert(file.stem().string());
    EXPECT_GE(files.size(), names.size());
    return files;
}

/// Weakens the low tones of a sound, because the ear hardly notices them.
std::vector<float> Heard(const Clip& clip) {
    std::vector<float> stereo(size_t(clip.frames) * 2), heard(size_t(clip.frames));
    clip.Read(0, int(clip.frames), stereo.data());
    float below400 = 0, below150 = 0;
    for (size_t i = 0; i < heard.size(); ++i) {
        const auto share = [&](float pitch) {
            return 1 - std::exp(-2 * std::numbers::pi_v<float> * pitch / float(clip.rate));
        };
        float sample = (stereo[2 * i] + stereo[2 * i + 1]) / 2;
        below400 += share(400) * (sample - below400);
        sample -= below400;
        below150 += share(150) * (sample - below150);
        heard[i] = sample - below150;
    }
    return heard;
}

/// Returns, for each sample, the mean power of the last `length` samples.
std::vector<float> Power(const std::vector<float>& samples, size_t length) {
    std::vector<float> power(samples.size());
    double sum = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
        sum += samples[i] * samples[i] - (i >= length ? samples[i - length] * samples[i - length] : 0);
        power[i] = float(sum / double(length));
    }
    return power;
}

/// Returns how far the strongest tone is from the nearest D or A, in cents.
float OutOfTune(std::vector<float> samples, int rate) {
    constexpr size_t size = 1 << 17;
    samples.resize(size);
    static Spectrum spectrum(size, 0);
    const auto strengths = spectrum.GetSpectrum(samples);
    const auto strongest = 1 + std::ranges::max_element(strengths) - strengths.begin();
    const float fromA = 12 * std::log2(float(strongest) * float(rate) / size / 440);
    return 100 * std::min(std::abs(std::remainder(fromA, 12.0f)), std::abs(std::remainder(fromA + 7, 12.0f)));
}

TEST(LandingSounds, AreQuickEquallyLoudAndInTune) {
    for (const auto& name : LandingSounds()) {
        SCOPED_TRACE(name);
        const auto sound = AudioFile::Read(Files::Assets("sounds/" + name + ".flac"));
        ASSERT_TRUE(sound.clip) << sound.error;
        const int rate = sound.clip->rate;
        const auto heard = Heard(*sound.clip);
        const auto power = Power(heard, size_t(rate / 300));
        const float half = *std::ranges::max_element(power) / 4; // a quarter of the power is half the amplitude
        const auto rise = std::ranges::find_if(power, [=](float now) { return now >= half; }) - power.begin();
        EXPECT_LE(float(rise) / float(rate), 0.01f) << "seconds until half its strength";
        EXPECT_NEAR(-22, 10 * std::log10(std::ranges::max(Power(heard, size_t(rate / 10)))), 2) << "dB";
        EXPECT_LE(OutOfTune(heard, rate), 8) << "cents";
    }
}

} // namespace
