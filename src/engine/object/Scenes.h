#pragma once
#include "engine/base/Signal.h"
#include "engine/object/SceneObject.h"

/// The scenes that live now. `assets/scenes/NAME.json` holds a scene as a template whose children are its roots.
class Scenes {
public:
    /// Between this frame and the next it takes the place of all others; asked twice, the last name counts.
    static void Load(std::string_view name);
    /// Beside the others, now. Ends when it stands, so a routine can await it.
    static void Add(std::string_view name);
    static void Unload(std::string_view name);
    static bool IsLoaded(std::string_view name);
    /// Where new roots go.
    static void SetActive(std::string_view name);
    static std::string_view active();

    /// In all scenes, hidden ones included.
    static Ref<SceneObject> Find(std::string_view name);
    /// One that is shown and enabled.
    template <class T>
    static Ref<T> Any();

    /// After `Load`, when the old scenes have ended and the new one stands.
    static Signal<>& OnSceneReplaced();

    /// Exchanges scenes that were asked for; the frame loop calls it between two frames.
    static void Step();
    /// Ends all of them, the lasting one too.
    static void End();
    /// Every shown object's root, in the order of drawing.
    static std::vector<Ref<SceneObject>> Roots();

private:
    friend class SceneObject;
    friend class Cloning;
    static constexpr std::string_view lasting = "(survives scenes)";
    static SceneObject& ActiveRoot();
    static SceneObject& LastingRoot();
};

template <class T>
Ref<T> Scenes::Any() {
    for (auto& root : Roots())
        for (auto& one : root->AllBelow<T>())
            if (auto* part = dynamic_cast<Component*>(one.get()); part && part->running()) return one;
    return {};
}
