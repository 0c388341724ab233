#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <vector>

class Clip;

/// A song as the analysis hears it: stereo samples from anywhere.
struct SongSound {
    static SongSound Of(std::shared_ptr<const Clip> clip);

    int rate = 44100;
    int64_t frames = 0;
    std::function<void(int64_t frame, int count, float* stereo)> read; ///< left, right, left, right …
};

/// Reads a song from its beginning, both sides mixed, at the one rate that the analysis knows.
class MonoStream {
public:
    static constexpr int rate = 44100;

    explicit MonoStream(const SongSound& song) : song(song), step(double(song.rate) / rate) {}

    int64_t length() const { return int64_t(double(song.frames) / step); }
    void Read(std::span<float> samples);

private:
    float Next();

    const SongSound& song;
    const double step; ///< the song's frames for one sample
    int64_t next = 0;
    std::vector<float> block;
    size_t used = 0;
    float current = 0;
    double left = 0; ///< how much of the current frame no sample has taken yet
};
