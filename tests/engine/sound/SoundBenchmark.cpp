/*
 * Measures how long it takes to mix looping voices into one portion of sound, and to compute the
 * spectrum of a playing source.
 */
#include "engine/sound/Sound.h"
#include "engine/sound/Source.h"
#include "engine/sound/Voice.h"

#include <benchmark/benchmark.h>

#include <array>

/// Mixes 512 frames, which a sound card needs 94 times a second. The arguments are the number of voices and their speed
/// in percent.
static void MixVoices(benchmark::State& state) {
    const auto clip = std::make_shared<const Clip>("noise", Sound::rate, std::vector<int16_t>(2 * Sound::rate, 1000));
    // The first argument must not exceed 64, the size of this array. The voices after it have no
    // clip.
    std::array<Voice, 64> voices;
    for (int i = 0; i < state.range(0); ++i) {
        voices[size_t(i)].clip = clip;
        voices[size_t(i)].loops = true;
        voices[size_t(i)].timeline = {0, 0, double(state.range(1)) / 100};
    }
    std::array<float, 2 * 512> stereo;
    for (auto _ : state) {
        stereo.fill(0);
        Mix(voices, 0, stereo.data(), 512);
        benchmark::DoNotOptimize(stereo);
    }
}
// 512 frames last 10667 µs at 48000 Hz, the upper limit for real time. At 150 percent, every
// second position falls between two frames of the clip.
BENCHMARK(MixVoices)->Args({2, 100})->Args({16, 100})->Args({2, 150})->Args({16, 150})->Unit(benchmark::kMicrosecond);

static void SpectrumOfAFrame(benchmark::State& state) {
    Source source;
    source.clip = std::make_shared<const Clip>("noise", Sound::rate, std::vector<int16_t>(2 * Sound::rate, 1000));
    // Spectrum returns false for a source that isn't playing, which would make the measurement
    // meaningless.
    source.Play();
    std::array<float, 128> strengths;
    for (auto _ : state) benchmark::DoNotOptimize(source.Spectrum(strengths));
}
BENCHMARK(SpectrumOfAFrame)->Unit(benchmark::kMicrosecond);
