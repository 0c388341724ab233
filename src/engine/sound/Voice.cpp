#include "engine/sound/Voice.h"

#include "engine/sound/Sound.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int stretch = 128;
constexpr double fastest = 16;
constexpr float edgeStep = 1 / (0.005f * Sound::rate);

/// Frames of the clip per frame heard.
double Step(const Voice& voice) { return std::clamp(voice.line.speed * voice.clip->rate / Sound::rate, 0.0, fastest); }

double Wrapped(const Voice& voice, double frame) {
    const double length = double(voice.clip->frames);
    return voice.loop && frame >= length ? std::fmod(frame, length) : frame;
}

void Read(const Voice& voice, int64_t frame, int count, float* stereo) {
    const int64_t length = voice.clip->frames;
    while (voice.loop && count > 0 && frame + count > length) {
        const int part = int(std::clamp<int64_t>(length - frame, 0, count));
        voice.clip->Read(frame, part, stereo);
        stereo += 2 * part;
        count -= part;
        frame = 0;
    }
    voice.clip->Read(frame, count, stereo);
}

/// The clip at the voice's own speed: a smooth curve through four neighbours.
void Stretch(const Voice& voice, double step, int count, float* stereo) {
    float source[2 * (int(stretch * fastest) + 4)];
    const double whole = std::floor(voice.at);
    Read(voice, int64_t(whole) - 1, int(count * step) + 4, source);
    double at = voice.at - whole;
    for (int i = 0; i < count; ++i, at += step) {
        const int frame = int(at);
        const float t = float(at - frame);
        for (int side = 0; side < 2; ++side) {
            const float* near = source + 2 * frame + side;
            const float a = near[0], b = near[2], c = near[4], d = near[6];
            stereo[2 * i + side] = b + t * 0.5f * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
        }
    }
}

void Add(Voice& voice, float* stereo, int frames) {
    const double step = Step(voice);
    const float louder = (voice.volume - voice.reached) / float(frames);
    const float edge = voice.leaving ? -edgeStep : edgeStep;
    float read[2 * stretch];
    for (int done = 0; done < frames && !voice.ended; done += stretch) {
        const int count = std::min(stretch, frames - done);
        if (step == 1 && voice.at == std::floor(voice.at))
            Read(voice, int64_t(voice.at), count, read);
        else
            Stretch(voice, step, count, read);
        float* out = stereo + 2 * done;
        if (louder == 0 && voice.edge == 1 && !voice.leaving) {
            for (int i = 0; i < 2 * count; ++i) out[i] += voice.volume * read[i];
        } else {
            for (int i = 0; i < count; ++i) {
                voice.reached += louder;
                voice.edge = std::clamp(voice.edge + edge, 0.0f, 1.0f);
                out[2 * i] += voice.reached * voice.edge * read[2 * i];
                out[2 * i + 1] += voice.reached * voice.edge * read[2 * i + 1];
            }
        }
        voice.at = Wrapped(voice, voice.at + count * step);
        voice.ended = voice.at >= double(voice.clip->frames) || (voice.leaving && voice.edge == 0);
    }
    voice.reached = voice.volume;
}

/// Whether it is not where its line is: the clock was set, or the card has lost time.
bool Astray(const Voice& voice, double time) {
    constexpr double bearable = 0.001;
    const double apart = std::abs(Wrapped(voice, voice.line.At(time) * voice.clip->rate) - voice.at);
    const double around = voice.loop ? std::abs(double(voice.clip->frames) - apart) : apart;
    return std::min(apart, around) > bearable * voice.clip->rate;
}

/// Goes on at the right place, while what was heard fades out in a free voice.
void Jump(Voice& voice, std::span<Voice> voices, double time) {
    const auto free = std::ranges::find_if(voices, [](const Voice& other) { return !other.clip; });
    if (free != voices.end()) {
        *free = voice;
        free->leaving = true;
    }
    voice.Enter(time);
}

} // namespace

void Voice::Enter(double time) {
    at = Wrapped(*this, line.At(time) * clip->rate);
    if (Step(*this) == 1) at = std::round(at);
    edge = at > 0 ? 0 : 1; // a first note keeps its attack
    reached = volume;
}

void Mix(std::span<Voice> voices, double time, float* stereo, int frames) {
    for (Voice& voice : voices)
        if (voice.clip && !voice.ended && voice.follows && !voice.leaving && Astray(voice, time))
            Jump(voice, voices, time);
    for (Voice& voice : voices)
        if (voice.clip && !voice.ended) Add(voice, stereo, frames);
}
