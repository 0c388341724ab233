#include "engine/sound/Source.h"

#include "engine/sound/Sound.h"
#include "engine/sound/Voice.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <utility>

extern "C" {
#include <libavutil/tx.h>
}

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
    constexpr int size = 256;
    struct Transform {
        AVTXContext* context = nullptr;
        av_tx_fn run = nullptr;
        std::array<float, size> window;
        Transform() {
            // Blackman-Harris; scaled so that a full tone, split between two halves of the spectrum, gives 1
            constexpr double share[] = {0.35875, 0.48829, 0.14128, 0.01168};
            for (int i = 0; i < size; ++i) {
                const double turn = 2 * std::numbers::pi * i / size;
                window[size_t(i)] = float((share[0] - share[1] * std::cos(turn) + share[2] * std::cos(2 * turn) -
                                           share[3] * std::cos(3 * turn)) *
                                          2 / (size * share[0]));
            }
            const float scale = 1;
            av_tx_init(&context, &run, AV_TX_FLOAT_RDFT, 0, size, &scale, 0);
        }
        ~Transform() { av_tx_uninit(&context); }
    };
    if (!playing || !clip) return false;
    static Transform transform;
    alignas(64) float stereo[2 * size];
    alignas(64) float left[size];
    alignas(64) AVComplexFloat tones[size / 2 + 1];
    clip->Read(int64_t(time * clip->rate) - size / 2, size, stereo);
    for (size_t i = 0; i < size; ++i) left[i] = stereo[2 * i] * transform.window[i];
    transform.run(transform.context, tones, left, sizeof(float));
    for (size_t i = 0; i < strengths.size(); ++i) strengths[i] = std::hypot(tones[i].re, tones[i].im);
    return true;
}
