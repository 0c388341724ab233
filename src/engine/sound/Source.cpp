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
    playing = anew = clip && from < clip->seconds;
    time = shown = std::max(0.0, from);
}

void Source::Stop() { playing = anew = false; }

void Source::Follow(const Clock& to, double behind) {
    clock = &to;
    offset = behind;
    playing = anew = clip && clip->frames > 0 && (loop || to.seconds - offset < clip->seconds);
}

void Source::Begin(std::span<Voice> voices, double from) {
    NoticeEnd();
    if (voice && voice->clip != clip && !anew) playing = false;
    const bool sounds = playing && clip && (!clock || clock->running);
    const bool set = !clock && time != shown;
    if (!sounds || anew || set) Leave();
    anew = anew && !sounds && playing;
    shown = time;
    if (!sounds) return;

    const bool enters = !voice;
    if (enters) {
        const auto free = std::ranges::find_if(voices, [](const Voice& other) { return !other.clip; });
        if (free == voices.end()) return;
        voice = &*free;
        *voice = Voice();
        voice->clip = clip;
        voice->follows = clock != nullptr;
    }
    voice->loop = loop;
    voice->volume = volume;
    if (clock) {
        voice->line = clock->line();
        voice->line.seconds -= offset;
    } else {
        voice->line = {from, enters ? time : voice->at / clip->rate, speed};
    }
    if (enters) voice->Enter(from);
}

void Source::Advance(double before, double now, double next) {
    if (!voice || !clock) distance = 0;
    if (!voice) return;
    const double end = clip ? clip->seconds : 0;
    if (clock) {
        time = std::clamp(clock->seconds - offset, 0.0, end);
        const double heard = voice->at / voice->clip->rate - voice->line.speed * (next - now);
        if (now >= voice->line.from) distance = heard - (clock->seconds - offset); // else the old speed is heard
    } else {
        Line line = voice->line;
        if (loop && line.seconds < time - end / 2) line.seconds += end;
        time = line.Reach(time, before, now);
        time = loop ? std::fmod(time, end) : std::min(time, end);
    }
    shown = time;
    NoticeEnd();
}

void Source::NoticeEnd() {
    if (!voice || !voice->ended) return;
    voice = nullptr;
    playing = anew;
}

void Source::Leave() {
    if (voice) std::exchange(voice, nullptr)->leaving = true;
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
        // Blackman-Harris; scaled so that a full tone, split between two halves of the spectrum, gives 1
        constexpr double share[] = {0.35875, 0.48829, 0.14128, 0.01168};
        std::array<float, size> window;
        for (size_t i = 0; i < size; ++i) {
            const double turn = 2 * std::numbers::pi * double(i) / size;
            window[i] = float(
                (share[0] - share[1] * std::cos(turn) + share[2] * std::cos(2 * turn) - share[3] * std::cos(3 * turn)) *
                2 / (std::sqrt(size) * share[0]));
        }
        return window;
    }();
    if (!playing || !clip) return false;
    std::array<float, 2 * size> stereo;
    std::array<float, size> tones;
    clip->Read(int64_t(time * clip->rate) - int64_t(size / 2), size, stereo.data());
    for (size_t i = 0; i < size; ++i) tones[i] = stereo[2 * i] * window[i];
    transform.RealFFT(tones);
    tones[1] = 0; // of half the rate
    for (size_t i = 0; i < strengths.size(); ++i) strengths[i] = std::hypot(tones[2 * i], tones[2 * i + 1]);
    return true;
}
