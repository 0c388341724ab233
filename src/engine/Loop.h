#pragma once
#include "engine/base/Signal.h"

/// Runs the frames. Each one goes through these steps, in this order: scene changes, finished jobs and requests, input,
/// time, clocks and music, OnStart, fixed steps, delayed calls, OnFrame, routines, tweens, OnLateFrame, OnStart again
/// for new components, layout, changes to the sound, drawing, routines that wait for the end of the frame, saving,
/// freeing memory.
namespace Loop {

/// Runs one frame. Without `draws`, nothing is drawn, but the game works the same.
void Step(float realSeconds, bool draws = true);

/// Processor time that the main thread used in the last frame, in seconds.
struct Cost {
    double game = 0, drawing = 0;
};
const Cost& LastCost();

/// Makes each frame wait for the jobs and requests that were started before it, so that a headless run is repeatable.
inline bool waitsForJobs = false;

/// Ends all scenes and resets all globals.
void Reset();

/// Tell other parts of the engine to do the layout and to draw. OnLayout is sent in every frame, OnDraw only in frames
/// that are drawn, and for screenshots.
Signal<>& OnLayout();
Signal<>& OnDraw();

} // namespace Loop
