#include "engine/object/Hooks.h"

#include "engine/base/Global.h"
#include "engine/object/SceneObject.h"

namespace {

struct List {
    std::vector<Component*> running; ///< those that left while it was walked are empty places
    int walking = 0;
    bool gaps = false;
};
Global<List> list;

void Tidy() {
    if (list->walking || !list->gaps) return;
    std::erase(list->running, nullptr);
    list->gaps = false;
}

} // namespace

void Hooks::Add(Component& component) {
    component.listed = uint32_t(list->running.size());
    list->running.push_back(&component);
}

void Hooks::Remove(Component& component) {
    auto& all = list->running;
    auto at = size_t(component.listed); // places only move towards the front
    for (at = std::min(at, all.size() - 1); all[at] != &component; --at) {
    }
    all[at] = nullptr;
    list->gaps = true;
}

/// 0 is a hook that comes so rarely that everybody hears it.
template <class Call>
void Hooks::Each(unsigned hook, const char* name, Call&& call) {
    Tidy();
    ++list->walking;
    for (size_t i = 0, all = list->running.size(); i < all; ++i) {
        Component* one = list->running[i];
        if (one && one->isStarted && (!hook || one->hooks & hook)) Guard(*one, name, [&] { call(*one); });
    }
    --list->walking;
}

void Hooks::Start() {
    Tidy();
    ++list->walking;
    for (size_t i = 0; i < list->running.size(); ++i) { // those that come meanwhile start too
        Component* one = list->running[i];
        if (!one || one->isStarted) continue;
        one->isStarted = true;
        Guard(*one, "OnStart", [&] { one->OnStart(); });
    }
    --list->walking;
}

void Hooks::FixedStep() {
    Each(Component::fixedStep, "OnFixedStep", [](Component& one) { one.OnFixedStep(); });
}
void Hooks::Frame() {
    Each(Component::frame, "OnFrame", [](Component& one) { one.OnFrame(); });
}
void Hooks::LateFrame() {
    Each(Component::lateFrame, "OnLateFrame", [](Component& one) { one.OnLateFrame(); });
}
void Hooks::Pause(bool away) {
    Each(0, "OnPause", [away](Component& one) { one.OnPause(away); });
}
void Hooks::Focus(bool here) {
    Each(0, "OnFocus", [here](Component& one) { one.OnFocus(here); });
}
