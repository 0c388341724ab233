#pragma once
#include "world/shapes/Scenery.h"

#include <span>

/// How far the world swells now. On accents and, less, on every beat line it grows for half a beat and comes back in
/// another.
class BeatPulse {
public:
    /// `beats` are the times of all of them, if they do not follow the tempo.
    void SetTempo(float BPM, std::span<const float> beats = {});

    void Accent(double now);
    /// Nothing so soon after an accent.
    void BeatLine(double now);
    void Reset() { *this = {.leg = leg}; }

    /// Shares of the largest size on an accent and on a beat line.
    vec2 At(double now) const;
    /// A short light with each pulse, 0 to 1.
    float Flash(double now) const;

    /// How much a kind of decor has grown, along each axis.
    static vec3 Size(Pulse kind, vec2 shares);

    float leg = 0.3f; ///< seconds of half a beat

    // the last pulse, and where it found the world
    double begun = -1000, accent = -1000;
    vec2 from{0}, peak{0};

private:
    void Begin(double now, vec2 to);
};
