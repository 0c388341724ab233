/*
 * Turns accents and beat lines into growth and a flash. Both are computed from the time since the
 * last pulse, so nothing needs updating between pulses. A new pulse takes over from the current
 * growth without a jump.
 */
#include "world/BeatPulse.h"

#include "engine/base/Ease.h"

static constexpr double minSecondsAfterAccent = 0.1;

void BeatPulse::SetTempo(float BPM, std::span<const float> beats) {
    // Five beats from 1 to 3 seconds have four gaps, which gives 60 * 4 / 2 = 120 BPM.
    if (beats.size() > 1) BPM = 60 * float(beats.size() - 1) / (beats.back() - beats.front());
    halfBeatSeconds = 30 / (BPM > 0 ? BPM : 120);
}

void BeatPulse::Accent(double now) {
    accentAt = now;
    Start(now, {1, 0});
}

void BeatPulse::BeatLine(double now) {
    if (now - accentAt >= minSecondsAfterAccent) Start(now, {0, 1});
}

void BeatPulse::Start(double now, vec2 to) {
    // Has to come first, because `At` reads the fields set below.
    from = At(now);
    startedAt = now;
    peak = to;
}

vec2 BeatPulse::At(double now) const {
    const float time = float(now - startedAt) / halfBeatSeconds;
    if (time >= 2) return vec2(0);
    // The easing restarts in each half: times from 0 to 1 grow, and those from 1 to 2 shrink.
    const float progress = Ease::At(Ease::OutQuad, glm::fract(time));
    return time < 1 ? glm::mix(from, peak, progress) : peak * (1 - progress);
}

float BeatPulse::Flash(double now) const {
    const auto time = float(now - startedAt);
    return time < 0.1f ? time / 0.1f : std::max(0.0f, 1 - (time - 0.1f) / 0.4f);
}

vec3 BeatPulse::Size(Pulse kind, vec2 growth) {
    const auto grown = [&](float onAccent, float onBeat) { return 1 + growth.x * onAccent + growth.y * onBeat; };
    switch (kind) {
    case Pulse::None: return vec3(1);
    case Pulse::House: return {1, grown(0.5f, 0.05f), 1};
    case Pulse::Fish: return vec3(grown(0.4f, 0.1f));
    case Pulse::Ship: return vec3(grown(0.1f, 0.05f));
    default: return vec3(grown(0.5f, 0.1f));
    }
}
