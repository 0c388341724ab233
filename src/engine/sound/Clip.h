#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

/// A sound in memory, always in stereo. It never changes, so any number of sources can share it.
///
///     auto beep = Clip::FromFloats("beep", 48000, 1, samples);
///     float some[2 * 256];
///     beep->Read(0, 256, some);      // left, right, left, right …
class Clip {
public:
    Clip(std::string name, int rate, std::vector<int16_t> stereo);

    const std::string name;
    const int rate;       ///< frames per second
    const int64_t frames; ///< a frame is a left and a right sample
    const double seconds;

    /// Reads samples, each between -1 and 1. There is silence before the beginning and after the end.
    void Read(int64_t frame, int count, float* stereo) const;

    int64_t bytes() const { return int64_t(samples.size() * sizeof(int16_t)); }

    /// Creates a clip from interleaved samples. Of more than two channels, only the first two are used.
    static std::shared_ptr<const Clip> FromFloats(std::string name, int rate, int channels, std::span<const float>);

private:
    std::vector<int16_t> samples;
};
