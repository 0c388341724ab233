#pragma once
#include "engine/sound/Clip.h"
#include "engine/time/Clock.h"

#include <memory>
#include <span>

/// One sound as the mixer plays it: plain data, so that mixing is a function from these to samples.
struct Voice {
    std::shared_ptr<const Clip> clip; ///< none: the voice is free
    Line line;                        ///< at which time which second of the clip is heard
    bool follows = false;             ///< jumps to where its line is; others play on, whatever happened to the time
    bool loop = false;
    bool leaving = false; ///< fades out and ends
    bool ended = false;
    float volume = 1;
    float reached = 1; ///< the volume, smoothed
    float edge = 1;    ///< 0 to 1 within 5 ms where a sound is cut into or off
    double at = 0;     ///< the next frame of the clip

    /// Puts it where its line is at this time.
    void Enter(double time);
};

/// Adds the next stretch of all voices; `time` is when its first sample will be heard. Neither waits nor allocates.
void Mix(std::span<Voice> voices, double time, float* stereo, int frames);
