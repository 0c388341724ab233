#pragma once
#include "world/shapes/Scenery.h"

#include <span>

/// Makes the scenery pulse: it grows for half a beat and shrinks back in the next half. Accents make it grow more than
/// beat lines.
class BeatPulse {
public:
    /// `beats` are the times of all beats, in seconds. Without them, the tempo is `BPM`.
    void SetTempo(float BPM, std::span<const float> beats = {});

    void Accent(double now);
    /// Starts a small pulse, unless an accent has just started a large one.
    void BeatLine(double now);
    void Reset() { *this = {.halfBeatSeconds = halfBeatSeconds}; }

    /// Returns how much the scenery has grown from an accent (x) and from a beat line (y), 0 to 1.
    vec2 At(double now) const;
    /// Returns the brightness of the flash that comes with each pulse, 0 to 1.
    float Flash(double now) const;

    /// Returns the scale of a piece of scenery along each axis. `growth` comes from At().
    static vec3 Size(Pulse kind, vec2 growth);

    float halfBeatSeconds = 0.3f;

    double startedAt = -1000, accentAt = -1000; ///< when the last pulse and the last accent started
    vec2 from{0}, peak{0};                      ///< growth at the start and at the peak of the last pulse

private:
    void Start(double now, vec2 to);
};
