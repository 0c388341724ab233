#pragma once
#include "engine/base/Signal.h"
#include "engine/object/SceneObject.h"

#include <any>

/// The loaded scenes. `assets/scenes/NAME.json` is a template for a scene. Its children become the roots of the scene.
class Scenes {
public:
    /// Replaces all scenes at the start of the next frame. If it is called twice, the last call counts. The new scene
    /// can read what it was given:
    ///
    ///     Scenes::Load("level", Entry{.song = &song});
    ///     if (const auto* entry = Scenes::Given<Entry>()) …
    static void Load(std::string_view name, std::any given = {});
    /// Returns what the last loaded scene was given, or nullptr if that isn't a T.
    template <class T>
    static const T* Given() {
        return std::any_cast<T>(&Given());
    }
    /// Adds a scene to the others, at once.
    static void Add(std::string_view name);
    static void Unload(std::string_view name);
    static bool IsLoaded(std::string_view name);
    /// Sets the scene that gets new objects without a parent.
    static void SetActive(std::string_view name);
    static std::string_view activeName();

    /// Searches all scenes, including hidden objects.
    static Ref<SceneObject> Find(std::string_view name);
    /// Returns any component of this type that is enabled and shown.
    template <class T>
    static Ref<T> Any();

    /// Sent after `Load`, when the old scenes have ended and the new one is complete.
    static Signal<>& OnSceneReplaced();

    /// Replaces the scenes if `Load` was called. Called at the start of a frame.
    static void Step();
    /// Ends all scenes, including the objects that survive scene changes.
    static void End();
    /// Returns the roots that are shown, in drawing order.
    static std::vector<Ref<SceneObject>> Roots();

private:
    friend class SceneObject;
    friend class Cloning;
    static constexpr std::string_view survivors = "(survives scenes)";
    static const std::any& Given();
    static SceneObject& ActiveRoot();
    static SceneObject& SurvivorsRoot();
};

template <class T>
Ref<T> Scenes::Any() {
    for (auto& root : Roots())
        for (auto& one : root->AllBelow<T>())
            if (auto* part = dynamic_cast<Component*>(one.get()); part && part->isRunning()) return one;
    return {};
}
