#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

/// A sound in memory, always stereo. Whoever plays it keeps it; nobody changes it.
///
///     auto beep = Clip::FromFloats("beep", 48000, 1, samples);
///     float some[2 * 256];
///     beep->Read(0, 256, some);      // left, right, left, right …
class Clip {
public:
    Clip(std::string name, int rate, std::vector<int16_t> stereo);

    const std::string name;
    const int rate;
    const int64_t frames;
    const double seconds;

    /// Reads a stretch as floats from -1 to 1; before the beginning and after the end there is silence.
    void Read(int64_t frame, int count, float* stereo) const;

    int64_t bytes() const { return int64_t(samples.size() * sizeof(int16_t)); }

    /// From interleaved floats; of more than two channels the first two are taken.
    static std::shared_ptr<const Clip> FromFloats(std::string name, int rate, int channels, std::span<const float>);

private:
    std::vector<int16_t> samples;
};
