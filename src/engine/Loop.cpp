#include "engine/Loop.h"

#include "engine/animate/Tween.h"
#include "engine/base/Global.h"
#include "engine/object/Hooks.h"
#include "engine/object/Scenes.h"
#include "engine/time/Delay.h"
#include "engine/time/Routine.h"
#include "engine/time/Time.h"

static Global<float> unstepped; ///< game time that no fixed step has covered yet

void Loop::Step(float realSeconds) {
    Scenes::Step();
    OnInput()();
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
    Memory::Free();
}

void Loop::Reset() {
    Scenes::End();
    Memory::Free();
    Globals::Reset();
    Memory::Free();
}

Signal<>& Loop::OnInput() {
    static Signal<> signal;
    return signal;
}
Signal<>& Loop::OnLayout() {
    static Signal<> signal;
    return signal;
}
Signal<>& Loop::OnDraw() {
    static Signal<> signal;
    return signal;
}
