#pragma once
#include "engine/sound/Clip.h"
#include "engine/time/Clock.h"

#include <memory>
#include <span>

/// A sound that is being mixed.
struct Voice {
    std::shared_ptr<const Clip> clip; ///< nullptr if the voice is free
    Timeline timeline;                ///< the position in the clip at any time
    bool follows = false;             ///< jumps to the position given by `timeline` if its own differs
    bool loops = false;
    bool isDelayed = false; ///< `PlayOnce` was called with a delay
    bool isEnding = false;  ///< fading out before it ends
    bool hasEnded = false;
    float volume = 1;
    float smoothVolume = 1; ///< follows `volume` gradually, so that changes don't click
    float fade = 1;         ///< 0 to 1; rises and falls within 5 ms, so that cuts don't click
    double at = 0;          ///< position in the clip, in frames

    /// Moves the voice to the position of its timeline at this time.
    void Enter(double time);
};

/// Adds the next samples of all voices to `stereo`. `time` is when the first one will be heard. Never waits, and never
/// allocates memory.
void Mix(std::span<Voice> voices, double time, float* stereo, int frames);
