#include "music/SongSound.h"

#include "engine/sound/Clip.h"

#include <algorithm>

SongSound SongSound::Of(std::shared_ptr<const Clip> clip) {
    return {.rate = clip->rate, .frames = clip->frames, .read = [clip](int64_t frame, int count, float* stereo) {
                clip->Read(frame, count, stereo);
            }};
}

void MonoStream::Read(std::span<float> samples) {
    for (auto& sample : samples) {
        double wanted = step, sum = 0;
        while (wanted > left) {
            sum += left * current;
            wanted -= left;
            current = Next();
            left = 1;
        }
        sum += wanted * current;
        left -= wanted;
        sample = float(sum / step);
    }
}

float MonoStream::Next() {
    if (used == block.size()) {
        constexpr int64_t most = 4096;
        const int count = int(std::clamp<int64_t>(song.frames - next, 0, most));
        if (count == 0) return 0;
        block.resize(size_t(count) * 2);
        song.read(next, count, block.data());
        next += count;
        used = 0;
    }
    used += 2;
    // Not an exact average: recordings whose sides are opposites would be silent.
    return block[used - 2] * 0.55f + block[used - 1] * 0.45f;
}
