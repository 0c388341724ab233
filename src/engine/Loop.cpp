#include "engine/Loop.h"

#include "engine/animate/Tween.h"
#include "engine/base/Global.h"
#include "engine/base/Job.h"
#include "engine/input/Input.h"
#include "engine/object/Hooks.h"
#include "engine/object/Scenes.h"
#include "engine/time/Delay.h"
#include "engine/time/Routine.h"
#include "engine/time/Time.h"

static Global<float> unstepped; ///< game time that no fixed step has covered yet

void Loop::Step(float realSeconds) {
    Scenes::Step();
    Job::Step(waitsForJobs);
    Input::Step();
    Time::Advance(realSeconds);
    Hooks::Start();
    for (*unstepped += Time::delta; *unstepped >= Time::fixed; *unstepped -= Time::fixed) Hooks::FixedStep();
    Delay::Step();
    Hooks::Frame();
    Running::StepFrame();
    Tween::Step();
    Hooks::LateFrame();
    Hooks::Start();
    OnLayout()();
    OnDraw()();
    Running::StepEndOfFrame();
    Job::Sweep();
    Memory::Free();
}

void Loop::Reset() {
    Scenes::End();
    Job::Sweep();
    Memory::Free();
    Globals::Reset();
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
