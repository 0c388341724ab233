/*
 * Takes a component through its life: created once, enabled and disabled repeatedly, then ended.
 * Each step checks and sets its flags before calling the hook, so repeated or nested calls have no
 * effect. Only components that are enabled and shown are registered with `Hooks`.
 */
#include "engine/object/Component.h"

#include "engine/object/Hooks.h"
#include "engine/object/SceneObject.h"

SceneObject& Component::DummyObject() { return Dummy<SceneObject>(); }

void Component::Create() {
    if (isCreated || isEnding) return;
    isCreated = true;
    Guard(*this, "OnCreate", [&] { OnCreate(); });
}

void Component::Enable() {
    if (isEnabledAndShown || !isCreated || !isEnabled || isEnding || !owner->isShown()) return;
    isEnabledAndShown = true;
    Hooks::Add(*this);
    Guard(*this, "OnEnable", [&] { OnEnable(); });
}

void Component::Disable() {
    if (!isEnabledAndShown) return;
    isEnabledAndShown = false;
    Hooks::Remove(*this);
    Running::StopAll(*this);
    Guard(*this, "OnDisable", [&] { OnDisable(); });
}

void Component::End() {
    // Set before any hook runs, so that `OnDisable` and `OnDestroy` can't enable the component
    // again.
    if (std::exchange(isEnding, true)) return;
    Disable();
    if (isCreated) Guard(*this, "OnDestroy", [&] { OnDestroy(); });
    EndLife();
}

void Component::SetEnabled(bool on) {
    isEnabled = on;
    on ? Enable() : Disable();
}

void Component::Remove() {
    if (!isAlive()) return;
    // Done before `End`, so the hooks called there no longer find this component among the
    // object's parts.
    std::erase(owner->parts, this);
    End();
    if (owner->placing == dynamic_cast<const Placing*>(this)) owner->placing = nullptr;
    Tween::Sweep();
}

Ref<Running> Component::Run(Routine routine) { return Running::Start(*this, std::move(routine)); }
void Component::StopAll() { Running::StopAll(*this); }

Ref<Delay> Component::After(float seconds, Function<void()> call, Repeat repeat) {
    return Delay::In(seconds, std::move(call), repeat, this);
}

Ref<Delay> Component::WhileShown(float seconds, Function<void()> call, Repeat repeat) {
    repeat.catchesUp = true;
    auto delay = After(seconds, std::move(call), repeat);
    delay->shownHost = this;
    return delay;
}
