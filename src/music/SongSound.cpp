/*
 * Converts stereo frames of any rate to mono samples by averaging the frames, or parts of frames,
 * that each sample covers.
 */
#include "music/SongSound.h"

#include "engine/sound/Clip.h"

#include <algorithm>

SongSound SongSound::Of(std::shared_ptr<const Clip> clip) {
    // The function keeps its own pointer, so the clip lives as long as it does.
    return {.rate = clip->rate, .frames = clip->frames, .read = [clip](int64_t frame, int count, float* stereo) {
                clip->Read(frame, count, stereo);
            }};
}

void MonoStream::Read(std::span<float> samples) {
    for (auto& sample : samples) {
        // At 48000 Hz a sample covers about 1.088 frames: one whole frame and 0.088 of the next,
        // whose other 0.912 is left for the following sample.
        double wanted = songFramesPerSample, sum = 0;
        while (wanted > unreadPart) {
            sum += unreadPart * current;
            wanted -= unreadPart;
            current = NextFrame();
            unreadPart = 1;
        }
        sum += wanted * current;
        unreadPart -= wanted;
        sample = float(sum / songFramesPerSample);
    }
}

float MonoStream::NextFrame() {
    if (samplesRead == buffer.size()) {
        constexpr int64_t maxFrames = 4096;
        const int count = int(std::clamp<int64_t>(song.frames - nextFrame, 0, maxFrames));
        // After the end of the song, every further frame is silent.
        if (count == 0) return 0;
        buffer.resize(size_t(count) * 2);
        song.read(nextFrame, count, buffer.data());
        nextFrame += count;
        samplesRead = 0;
    }
    samplesRead += 2;
    // With an exact average, recordings whose two channels cancel each other out would be silent.
    return buffer[samplesRead - 2] * 0.55f + buffer[samplesRead - 1] * 0.45f;
}
