/*
 * Turns decoded sound into 16-bit stereo and hands out any stretch of it as floats, with silence
 * where the stretch leaves the clip.
 */
#include "engine/sound/Clip.h"

#include <algorithm>
#include <cmath>

Clip::Clip(std::string name, int rate, std::vector<int16_t> stereo)
    : name(std::move(name)),
      rate(rate),
      frames(int64_t(stereo.size() / 2)),
      seconds(double(frames) / rate),
      samples(std::move(stereo)) {}

void Clip::Read(int64_t frame, int count, float* stereo) const {
    // `first` and `last` bound the part of the output that the clip covers. With 100 frames,
    // reading 5 from frame 98 gives 0 and 2, so three silent frames follow.
    const int64_t first = std::clamp<int64_t>(-frame, 0, count);
    const int64_t last = std::clamp<int64_t>(frames - frame, first, count);
    std::fill(stereo, stereo + 2 * first, 0.0f);
    const int16_t* from = samples.data() + 2 * (frame + first);
    for (int64_t i = 0; i < 2 * (last - first); ++i) stereo[2 * first + i] = float(from[i]) / 32768;
    std::fill(stereo + 2 * last, stereo + 2 * count, 0.0f);
}

std::shared_ptr<const Clip> Clip::FromFloats(std::string name, int rate, int channels, std::span<const float> floats) {
    std::vector<int16_t> stereo(floats.size() / size_t(channels) * 2);
    for (size_t i = 0; i < stereo.size(); ++i) {
        const float value = floats[i / 2 * size_t(channels) + (channels > 1 ? i % 2 : 0)];
        // Clamps before converting because 1.0 becomes 32768, one more than int16_t holds.
        stereo[i] = int16_t(std::lrint(std::clamp(value * 32768, -32768.0f, 32767.0f)));
    }
    return std::make_shared<Clip>(std::move(name), rate, std::move(stereo));
}
