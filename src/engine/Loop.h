#pragma once
#include "engine/base/Signal.h"

/// One frame after another, in the order that everything relies on:
/// finished requests and input, time, OnStart, fixed steps, delayed calls, OnFrame, routines, tweens, OnLateFrame,
/// OnStart, layout, drawing, end-of-frame waits, memory.
namespace Loop {

/// Lives one frame of that length. Drawing is a part of it that may be left out: nothing in the game notices.
void Step(float realSeconds, bool draws = true);

/// What the last frame took, in seconds of this processor.
struct Cost {
    double game = 0, drawing = 0;
};
const Cost& LastCost();

/// Headless, a step ends only when the jobs begun before it have answered.
inline bool waitsForJobs = false;

/// Everything back to its beginning: scenes end first, then all globals.
void Reset();

/// What other parts of the engine do in a frame, each at its place.
Signal<>& OnLayout();
Signal<>& OnDraw();

} // namespace Loop
