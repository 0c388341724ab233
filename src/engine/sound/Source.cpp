/*
 * Turns what the game sets on a source into the state of a voice for the mixer. `Play`, `Follow`
 * and `Stop` just note what is wanted; `Begin` then releases the old voice, takes a free one and
 * fills in its timeline, volume and loop. `Advance` updates `time` and notes it in `lastTime`, by
 * which the next `Begin` tells whether the game has moved the position since.
 */
#include "engine/sound/Source.h"

#include "engine/sound/FourierTransform.h"
#include "engine/sound/Sound.h"
#include "engine/sound/Voice.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <utility>

Source::Source() { Sound::Add(*this); }

Source::~Source() { Sound::Remove(*this); }

void Source::Play(double from) {
    clock = nullptr;
    isPlaying = restarts = clip && from < clip->seconds;
    time = lastTime = std::max(0.0, from);
}

void Source::Stop() { isPlaying = restarts = false; }

void Source::Follow(const Clock& to, double behind) {
    clock = &to;
    offset = behind;
    // A loop may join at any clock time, but not without frames, as `Read` in Voice.cpp would then
    // never leave its own loop.
    isPlaying = restarts = clip && clip->frames > 0 && (loops || to.seconds - offset < clip->seconds);
}

void Source::Begin(std::span<Voice> voices, double from) {
    CheckEnd();
    if (voice && voice->clip != clip && !restarts) isPlaying = false;
    const bool sounds = isPlaying && clip && (!clock || clock->isRunning);
    const bool wasTimeSet = !clock && time != lastTime;
    if (!sounds || restarts || wasTimeSet) Release();
    restarts = restarts && !sounds && isPlaying;
    lastTime = time;
    if (!sounds) return;

    const bool enters = !voice;
    if (enters) {
        const auto free = std::ranges::find_if(voices, [](const Voice& other) { return !other.clip; });
        // With no voice free, `isPlaying` stays true, so the next `Begin` tries again.
        if (free == voices.end()) return;
        voice = &*free;
        *voice = Voice();
        voice->clip = clip;
        voice->follows = clock != nullptr;
    }
    voice->loops = loops;
    voice->volume = volume;
    if (clock) {
        voice->timeline = clock->timeline();
        voice->timeline.seconds -= offset;
    } else {
        // Going on from the voice's own position lets a new `speed` take effect at `from` without
        // a jump.
        voice->timeline = {from, enters ? time : voice->at / clip->rate, speed};
    }
    if (enters) voice->Enter(from);
}

void Source::Advance(double before, double now, double next) {
    if (!voice || !clock) secondsAhead = 0;
    if (!voice) return;
    const double end = clip ? clip->seconds : 0;
    if (clock) {
        time = std::clamp(clock->seconds - offset, 0.0, end);
        // `voice->at` is already mixed up to `next`, so the part still to be heard is taken off:
        // at 2 s, with 0.02 s to go at speed 1, 1.98 s is heard.
        const double heard = voice->at / voice->clip->rate - voice->timeline.speed * (next - now);
        // before `timeline.from`, the old speed is still heard
        if (now >= voice->timeline.from) secondsAhead = heard - (clock->seconds - offset);
    } else {
        Timeline timeline = voice->timeline;
        // The voice may wrap before `time` does. In a 10 s loop with `time` at 9.98 and the
        // timeline at 0.01, the timeline becomes 10.01, and `fmod` below brings the result back
        // into the clip.
        if (loops && timeline.seconds < time - end / 2) timeline.seconds += end;
        time = timeline.Reach(time, before, now);
        time = loops ? std::fmod(time, end) : std::min(time, end);
    }
    lastTime = time;
    CheckEnd();
}

void Source::CheckEnd() {
    if (!voice || !voice->hasEnded) return;
    voice = nullptr;
    isPlaying = restarts;
}

void Source::Release() {
    // The voice fades out alone in the mixer. The source drops it so that `Begin` can start
    // another at once.
    if (voice) std::exchange(voice, nullptr)->isEnding = true;
}

void Source::Forget(const Clock& ended) {
    if (clock != &ended) return;
    clock = nullptr;
    Stop();
}

bool Source::Spectrum(std::span<float, 128> strengths) const {
    constexpr size_t size = 256;
    static const FourierTransform transform(size);
    static const auto window = [] {
        // A Blackman-Harris window, scaled so that the loudest possible pure tone has a strength of 1.
        constexpr double weights[] = {0.35875, 0.48829, 0.14128, 0.01168};
        std::array<float, size> window;
        for (size_t i = 0; i < size; ++i) {
            const double turn = 2 * std::numbers::pi * double(i) / size;
            // The cosines cancel out over the window, which leaves `weights[0]` as its mean to
            // divide by. The 2 makes up for the half of a tone that lies at negative frequencies.
            window[i] = float((weights[0] - weights[1] * std::cos(turn) + weights[2] * std::cos(2 * turn) -
                               weights[3] * std::cos(3 * turn)) *
                              2 / (std::sqrt(size) * weights[0]));
        }
        return window;
    }();
    if (!isPlaying || !clip) return false;
    std::array<float, 2 * size> stereo;
    std::array<float, size> tones;
    clip->Read(int64_t(time * clip->rate) - int64_t(size / 2), size, stereo.data());
    for (size_t i = 0; i < size; ++i) tones[i] = stereo[2 * i] * window[i];
    transform.RealFFT(tones);
    tones[1] = 0; // the strength at half the sample rate, which isn't part of the lowest band
    for (size_t i = 0; i < strengths.size(); ++i) strengths[i] = std::hypot(tones[2 * i], tones[2 * i + 1]);
    return true;
}
