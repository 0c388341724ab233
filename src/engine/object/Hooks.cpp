#include "engine/object/Hooks.h"

#include "engine/base/Global.h"
#include "engine/object/SceneObject.h"

namespace {

struct List {
    std::vector<Component*> running; ///< nullptr for removed components, until the next `Tidy`
    int activeLoops = 0;
    bool hasGaps = false;
};
Global<List> list;

void Tidy() {
    if (list->activeLoops || !list->hasGaps) return;
    std::erase(list->running, nullptr);
    list->hasGaps = false;
}

} // namespace

void Hooks::Add(Component& component) {
    component.hookIndex = uint32_t(list->running.size());
    list->running.push_back(&component);
}

void Hooks::Remove(Component& component) {
    auto& all = list->running;
    // the component may have moved towards the start since it was added, but never towards the end
    auto at = size_t(component.hookIndex);
    for (at = std::min(at, all.size() - 1); all[at] != &component; --at) {
    }
    all[at] = nullptr;
    list->hasGaps = true;
}

/// Calls one hook of all components. `hook` is its bit, or 0 for rare hooks, which have none.
template <class Call>
void Hooks::Each(unsigned hook, const char* name, Call&& call) {
    Tidy();
    ++list->activeLoops;
    for (size_t i = 0, all = list->running.size(); i < all; ++i) {
        Component* one = list->running[i];
        if (one && one->isStarted && (!hook || one->hooks & hook)) Guard(*one, name, [&] { call(*one); });
    }
    --list->activeLoops;
}

void Hooks::Start() {
    Tidy();
    ++list->activeLoops;
    for (size_t i = 0; i < list->running.size(); ++i) { // includes components added by this loop
        Component* one = list->running[i];
        if (!one || one->isStarted) continue;
        one->isStarted = true;
        Guard(*one, "OnStart", [&] { one->OnStart(); });
    }
    --list->activeLoops;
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
void Hooks::Pause(bool isAway) {
    Each(0, "OnPause", [isAway](Component& one) { one.OnPause(isAway); });
}
void Hooks::Focus(bool hasFocus) {
    Each(0, "OnFocus", [hasFocus](Component& one) { one.OnFocus(hasFocus); });
}
