/*
 * Mixes the voices into a stereo buffer. `Mix` first compares the voices that follow a clock with
 * their timelines and moves those that are out of place, then adds the live ones block by block,
 * copied or resampled depending on their speed. Volume changes and cuts are spread over many
 * frames. A finished voice is just marked with `hasEnded`, and its slot stays taken as long as it
 * holds a clip.
 */
#include "engine/sound/Voice.h"

#include "engine/sound/Sound.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int blockFrames = 128;
constexpr double maxSpeed = 16;
constexpr float fadePerFrame = 1 / (0.005f * Sound::rate);

/// Returns how many frames of the clip are played per output frame.
double Step(const Voice& voice) {
    // A 44100 Hz clip at speed 1 gives 0.91875. The upper limit keeps `Stretch` within its buffer.
    return std::clamp(voice.timeline.speed * voice.clip->rate / Sound::rate, 0.0, maxSpeed);
}

double Wrapped(const Voice& voice, double frame) {
    const double length = double(voice.clip->frames);
    return voice.loops && frame >= length ? std::fmod(frame, length) : frame;
}

void Read(const Voice& voice, int64_t frame, int count, float* stereo) {
    const int64_t length = voice.clip->frames;
    // In a loop of 1000 frames, a request for 20 from 990 is read as 10 from 990 and 10 from 0.
    while (voice.loops && count > 0 && frame + count > length) {
        const int part = int(std::clamp<int64_t>(length - frame, 0, count));
        voice.clip->Read(frame, part, stereo);
        stereo += 2 * part;
        count -= part;
        frame = 0;
    }
    voice.clip->Read(frame, count, stereo);
}

/// Reads the clip at another speed, and interpolates between four neighbouring samples.
void Stretch(const Voice& voice, double step, int count, float* stereo) {
    float source[2 * (int(blockFrames * maxSpeed) + 4)];
    const double whole = std::floor(voice.at);
    double at = voice.at - whole;
    // Each position needs one frame before it and two after: for `voice.at` at 10.25, reading
    // starts at 9, and `a` to `d` are first the frames 9 to 12.
    Read(voice, int64_t(whole) - 1, int(at + count * step) + 4, source);
    for (int i = 0; i < count; ++i, at += step) {
        const int frame = int(at);
        const float t = float(at - frame);
        for (int side = 0; side < 2; ++side) {
            const float* near = source + 2 * frame + side;
            const float a = near[0], b = near[2], c = near[4], d = near[6];
            // Gives `b` at t = 0 and `c` at t = 1, so the curve passes through the clip's own
            // samples.
            stereo[2 * i + side] = b + t * 0.5f * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
        }
    }
}

void Add(Voice& voice, float* stereo, int frames) {
    const double step = Step(voice);
    const float volumeStep = (voice.volume - voice.smoothVolume) / float(frames);
    const float fadeStep = voice.isEnding ? -fadePerFrame : fadePerFrame;
    float read[2 * blockFrames];
    for (int done = 0; done < frames && !voice.hasEnded; done += blockFrames) {
        const int count = std::min(blockFrames, frames - done);
        if (step == 1 && voice.at == std::floor(voice.at))
            Read(voice, int64_t(voice.at), count, read);
        else
            Stretch(voice, step, count, read);
        float* out = stereo + 2 * done;
        if (volumeStep == 0 && voice.fade == 1 && !voice.isEnding) {
            for (int i = 0; i < 2 * count; ++i) out[i] += voice.volume * read[i];
        } else {
            for (int i = 0; i < count; ++i) {
                voice.smoothVolume += volumeStep;
                voice.fade = std::clamp(voice.fade + fadeStep, 0.0f, 1.0f);
                out[2 * i] += voice.smoothVolume * voice.fade * read[2 * i];
                out[2 * i + 1] += voice.smoothVolume * voice.fade * read[2 * i + 1];
            }
        }
        voice.at = Wrapped(voice, voice.at + count * step);
        voice.hasEnded = voice.at >= double(voice.clip->frames) || (voice.isEnding && voice.fade == 0);
    }
    // Adding up many small steps leaves a rounding error, which could keep `volumeStep` from being
    // 0 next time.
    voice.smoothVolume = voice.volume;
}

/// Returns true if the voice isn't at the position of its timeline, because the clock was set or the card has lost
/// time.
bool IsOutOfPlace(const Voice& voice, double time) {
    constexpr double toleratedSeconds = 0.001;
    const double apart = std::abs(Wrapped(voice, voice.timeline.At(time) * voice.clip->rate) - voice.at);
    // Across the seam of a loop, the shorter way counts: in 48000 frames, 10 and 47990 are 20
    // apart, not 47980.
    const double wrapped = voice.loops ? std::abs(double(voice.clip->frames) - apart) : apart;
    return std::min(apart, wrapped) > toleratedSeconds * voice.clip->rate;
}

/// Continues at the right position, while the old sound fades out in another voice.
void Jump(Voice& voice, std::span<Voice> voices, double time) {
    const auto free = std::ranges::find_if(voices, [](const Voice& other) { return !other.clip; });
    if (free != voices.end()) {
        *free = voice;
        // Marked as ending, the copy isn't moved by `Mix` as well. Without a free voice, the old
        // sound is cut off.
        free->isEnding = true;
    }
    voice.Enter(time);
}

} // namespace

void Voice::Enter(double time) {
    at = Wrapped(*this, timeline.At(time) * clip->rate);
    // From a whole frame, `Add` can copy the clip without interpolating.
    if (Step(*this) == 1) at = std::round(at);
    fade = at > 0 ? 0 : 1; // a fade-in at the start of a clip would soften its first note
    smoothVolume = volume;
}

void Mix(std::span<Voice> voices, double time, float* stereo, int frames) {
    // All jumps come before any mixing, because a fading copy may land in a slot that a single
    // pass has already gone by, and would then be missing from this buffer.
    for (Voice& voice : voices)
        if (voice.clip && !voice.hasEnded && voice.follows && !voice.isEnding && IsOutOfPlace(voice, time))
            Jump(voice, voices, time);
    for (Voice& voice : voices)
        if (voice.clip && !voice.hasEnded) Add(voice, stereo, frames);
}
