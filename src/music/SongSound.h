#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <vector>

class Clip;

/// The stereo samples of a song, from any source.
struct SongSound {
    static SongSound Of(std::shared_ptr<const Clip> clip);

    int rate = 44100;
    int64_t frames = 0;
    std::function<void(int64_t frame, int count, float* stereo)> read; ///< writes left, right, left, right …
};

/// Reads a song from its start as mono, at the sample rate of the analysis.
class MonoStream {
public:
    static constexpr int rate = 44100;

    explicit MonoStream(const SongSound& song) : song(song), songFramesPerSample(double(song.rate) / rate) {}

    void Read(std::span<float> samples);

private:
    float NextFrame();

    const SongSound& song;
    const double songFramesPerSample;
    int64_t nextFrame = 0;
    std::vector<float> buffer;
    size_t samplesRead = 0;
    float current = 0;
    double unreadPart = 0; ///< fraction of the current frame, 0 to 1
};
