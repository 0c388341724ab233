#pragma once
#include "engine/base/Signal.h"

/// Runs the frames. Each one goes through these steps, in this order: scene changes, finished jobs and requests, input,
/// time, OnStart, fixed steps, delayed calls, OnFrame, routines, tweens, OnLateFrame, OnStart, layout, drawing,
/// routines that wait for the end of the frame, saving, memory.
namespace Loop {

/// Runs one frame. The rest of the game works the same without drawing.
void Step(float realSeconds, bool draws = true);

/// Processor time that the last frame took, in seconds.
struct Cost {
    double game = 0, drawing = 0;
};
const Cost& LastCost();

/// Makes each frame wait for the jobs and requests that were started before it, so that a headless run is repeatable.
inline bool waitsForJobs = false;

/// Ends all scenes and resets all globals.
void Reset();

/// Sent once a frame, for the parts of the engine that do layout and drawing.
Signal<>& OnLayout();
Signal<>& OnDraw();

} // namespace Loop
