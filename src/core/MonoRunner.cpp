/*
 * Runs the callbacks each frame and counts down to one delayed action.
 */
#include "core/MonoRunner.h"

#include "engine/object/Register.h"

REGISTER(MonoRunner)

Ref<MonoRunner> MonoRunner::Attach(const Ref<SceneObject>& to) { return to ? &to->GetOrAdd<MonoRunner>() : nullptr; }

MonoRunner& MonoRunner::DoOnNextFrame(UpdateControl action, int frames) {
    next = std::move(action);
    // Called from `OnUpdate`, 1 becomes 2: this frame's countdown leaves 1, and the next frame's
    // runs the action. With 0 it never runs.
    framesLeft = frames > 0 ? frames + 1 : 0;
    return *this;
}

MonoRunner& MonoRunner::OnComplete(UpdateControl action) {
    complete = std::move(action);
    return *this;
}

void MonoRunner::OnFrame() {
    OnUpdate();
    if (framesLeft == 0 || --framesLeft > 0) return;
    // Emptied before the call, so that the action can schedule another.
    if (auto action = std::exchange(next, nullptr)) action();
    if (auto action = std::exchange(complete, nullptr)) action();
}

void MonoRunner::OnLateFrame() { OnLateUpdate(); }
