#pragma once
#include "engine/sound/AudioFile.h"
#include "music/SongSound.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>
#include <string>
#include <vector>

/// Makes music for tests, and knows when its sounds begin.
class Rhythm {
public:
    explicit Rhythm(double seconds, int rate = 44100) : samples(size_t(seconds * rate)), rate(rate) {}

    /// Adds a drumbeat. `noise` is 0 for a falling tone like a kick, and 1 for pure noise like a hi-hat.
    void Drum(double time, float pitch, float noise, float loudness, double length = 0.12) {
        Add(time, loudness, length, [&](double t) {
            const double tone = std::sin(2 * std::numbers::pi * pitch * (t + 0.02 * (1 - std::exp(-t / 0.02))));
            return (1 - noise) * tone + noise * Noise();
        });
    }

    void Pluck(double time, float pitch, float loudness, double length = 0.2) {
        Add(time, loudness, length, [&](double t) {
            const double turn = pitch * t;
            return 2 * std::abs(turn - std::floor(turn) - 0.5) + (turn - std::floor(turn)) - 1;
        });
    }

    /// Adds a chord that swells so slowly that nobody would tap to it.
    void Pad(float pitch, float loudness) {
        for (size_t i = 0; i < samples.size(); ++i) {
            const double t = double(i) / rate, swell = 0.7 + 0.3 * std::sin(t);
            for (const float part : {1.0f, 1.5f, 2.01f})
                samples[i] += float(loudness * swell * std::sin(2 * std::numbers::pi * pitch * part * t)) / 3;
        }
    }

    void Hiss(float loudness) {
        for (auto& sample : samples) sample += loudness * Noise();
    }

    /// Multiplies the volume between two times, in seconds.
    void ScaleVolume(double from, double to, float factor) {
        for (size_t i = size_t(from * rate); i < std::min(samples.size(), size_t(to * rate)); ++i) samples[i] *= factor;
    }

    SongSound Sound() const {
        return {
            .rate = rate, .frames = int64_t(samples.size()), .read = [this](int64_t frame, int count, float* stereo) {
                for (int i = 0; i < 2 * count; ++i) stereo[i] = samples[size_t(frame + i / 2)];
            }};
    }

    /// Returns a 16-bit wave file with the same sound in every channel.
    std::string Wave(int channels = 1) const {
        std::vector<int16_t> data;
        for (const float sample : samples)
            data.insert(data.end(), size_t(channels), int16_t(std::clamp(sample, -1.0f, 1.0f) * 32767));
        return AudioFile::ToWave(data, channels, rate);
    }

    std::vector<double> soundStarts; ///< in seconds, in the order in which the sounds were added
    std::vector<float> samples;
    const int rate;

private:
    template <class Wave>
    void Add(double time, float loudness, double length, Wave wave) {
        const auto start = size_t(time * rate);
        if (start >= samples.size()) return;
        soundStarts.push_back(time);
        const size_t end = std::min(samples.size(), start + size_t(length * 4 * rate));
        const double fall = std::exp(-1 / (length * rate));
        for (size_t i = start; i < end; ++i, loudness *= float(fall)) {
            const double t = double(i - start) / rate;
            samples[i] += float(loudness * wave(t) * std::min(1.0, t / 0.002));
        }
    }

    float Noise() { return float(chance()) * 0x1p-31f - 1; }

    std::mt19937 chance{7};
};

/// Returns the wave file with ID3 tags added.
inline std::string Tagged(const std::string& wave, const std::vector<std::pair<std::string, std::string>>& tags) {
    const auto bytes = [](uint32_t value, bool isLittleEndian) {
        std::string text;
        for (int i = 0; i < 4; ++i) text += char(value >> 8 * (isLittleEndian ? i : 3 - i));
        return text;
    };
    std::string frames;
    for (const auto& [name, value] : tags)
        frames += name + bytes(uint32_t(value.size() + 1), false) + std::string("\0\0\3", 3) + value;
    std::string size;
    for (int shift = 21; shift >= 0; shift -= 7) size += char(frames.size() >> shift & 0x7f);
    std::string tag = std::string("ID3\3\0\0", 6) + size + frames;
    if (tag.size() % 2) tag += '\0';
    std::string file = wave + "ID3 " + bytes(uint32_t(tag.size()), true) + tag;
    return file.replace(4, 4, bytes(uint32_t(file.size() - 8), true));
}
