/*
 * Advances the engine by one frame per Step and measures what the frame cost the processor. The
 * order carries the data: jobs, requests, input and time are up to date before the hooks run, and
 * layout follows hooks, routines and tweens, so that drawing sees their results. Saving and
 * freeing come after the frame's work.
 */
#include "engine/Loop.h"

#include "engine/animate/Tween.h"
#include "engine/base/Global.h"
#include "engine/base/Job.h"
#include "engine/input/Input.h"
#include "engine/net/Request.h"
#include "engine/object/Hooks.h"
#include "engine/object/Scenes.h"
#include "engine/sound/Sound.h"
#include "engine/store/Store.h"
#include "engine/time/Delay.h"
#include "engine/time/Routine.h"
#include "engine/time/Time.h"

#include <ctime>

static Global<float> sinceFixedStep; ///< seconds of game time since the last fixed step

static Loop::Cost lastCost;

// Counts the time that the calling thread was running, so sleeping and the work of other threads
// aren't included.
static double ProcessorSeconds() {
    timespec now;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

const Loop::Cost& Loop::LastCost() { return lastCost; }

void Loop::Step(float realSeconds, bool draws) {
    double start = ProcessorSeconds();
    Scenes::Step();
    Job::Step(waitsForJobs);
    Request::Step(waitsForJobs);
    Input::Step();
    Time::Advance(realSeconds);
    Sound::Step(realSeconds);
    Hooks::Start();
    // Keeps the rest for later frames: with steps of 0.02 s, 0.05 s gives two steps and leaves
    // 0.01 s.
    for (*sinceFixedStep += Time::delta; *sinceFixedStep >= Time::fixedStepSeconds;
         *sinceFixedStep -= Time::fixedStepSeconds)
        Hooks::FixedStep();
    Delay::Step();
    Hooks::Frame();
    Running::StepFrame();
    Tween::Step();
    Hooks::LateFrame();
    Hooks::Start();
    OnLayout()();
    Sound::Send();
    double drawStart = ProcessorSeconds();
    if (draws) OnDraw()();
    lastCost.drawing = ProcessorSeconds() - drawStart;
    Running::StepEndOfFrame();
    Store::Commit();
    Job::Sweep();
    Memory::Free();
    // Whatever isn't OnDraw counts as game, including the steps after drawing.
    lastCost.game = ProcessorSeconds() - start - lastCost.drawing;
}

void Loop::Reset() {
    Scenes::End();
    Job::CancelAll();
    Memory::Free();
    Globals::Reset();
    // Frees again, because resetting the globals can release more objects.
    Memory::Free();
}

Signal<>& Loop::OnLayout() {
    static Signal<> signal;
    return signal;
}
Signal<>& Loop::OnDraw() {
    static Signal<> signal;
    return signal;
}
