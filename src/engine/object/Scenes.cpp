/*
 * Holds the loaded scenes as a list of top objects whose children are the roots. Load only notes
 * the next scene, and Step makes the change at the start of a frame, while Add and Unload act at
 * once. New objects without a parent go to `active`, so it has to be right before a scene is
 * filled. Step ends the old scenes, from the last to the first, before it adds the new one.
 */
#include "engine/object/Scenes.h"

#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/object/Template.h"
#include "engine/time/Time.h"

#include <ranges>

namespace {

struct Loaded {
    std::vector<Ref<SceneObject>> scenes; ///< the first one holds the objects that survive scene changes, if any
    Ref<SceneObject> active;
    std::string next;
    // Two values, so the running scene keeps its own until Step replaces it.
    std::any givenToNext, given;
    Signal<> replaced;
};
Global<Loaded> loaded;

} // namespace

void Scenes::Load(std::string_view name, std::any given) {
    loaded->next = name;
    loaded->givenToNext = std::move(given);
}

const std::any& Scenes::Given() { return loaded->given; }

void Scenes::Add(std::string_view name) {
    auto* scene = new SceneObject;
    // Set by hand, because a scene isn't attached to a parent, and its roots are shown only if it
    // is.
    scene->isScene = scene->isActiveInScene = true;
    scene->name = name;
    loaded->scenes.emplace_back(scene);
    if (!loaded->active) loaded->active = scene;
    if (name.empty()) return;
    if (auto original = Templates::Get(fmt::format("scenes/{}", name)))
        for (SceneObject* root : original->children()) {
            // Instantiate puts a root into the active scene, and its hooks may create objects
            // there too, so this scene is active for that moment.
            auto before = std::exchange(loaded->active, scene);
            Instantiate(root);
            loaded->active = before;
        }
}

void Scenes::Unload(std::string_view name) {
    for (size_t i = loaded->scenes.size(); i-- > 0;)
        if (auto scene = loaded->scenes[i]; scene->name == name) {
            // Taken out of the list before it ends, so that hooks no longer find it.
            loaded->scenes.erase(loaded->scenes.begin() + ptrdiff_t(i));
            scene->Destroy();
            if (!loaded->active && !loaded->scenes.empty()) loaded->active = loaded->scenes.back();
            return;
        }
}

bool Scenes::IsLoaded(std::string_view name) {
    for (auto& scene : loaded->scenes)
        if (scene->name == name) return true;
    return false;
}

void Scenes::SetActive(std::string_view name) {
    for (auto& scene : loaded->scenes)
        if (scene->name == name) loaded->active = scene;
}

std::string_view Scenes::activeName() { return loaded->active ? std::string_view(loaded->active->name) : ""; }

Ref<SceneObject> Scenes::Find(std::string_view name) {
    for (auto& scene : loaded->scenes)
        for (SceneObject* root : scene->children())
            if (auto found = root->Find(name)) return found;
    return {};
}

Signal<>& Scenes::OnSceneReplaced() { return loaded->replaced; }

void Scenes::Step() {
    if (loaded->next.empty()) return;
    // Cleared first, so a Load from a hook of the new scene waits for the next Step.
    std::string name = std::exchange(loaded->next, "");
    const auto old = loaded->scenes; // a copy, because the hooks of ending objects may add scenes
    for (const auto& scene : old | std::views::reverse) {
        if (!scene || scene->name == survivors) continue;
        std::erase(loaded->scenes, scene);
        scene->Destroy();
    }
    Memory::Free();
    Time::scale = 1;
    loaded->active = nullptr;
    // Comes before Add, because the new components may read it as they start.
    loaded->given = std::exchange(loaded->givenToNext, {});
    Add(name);
    loaded->replaced();
}

void Scenes::End() {
    // Repeats until the list is empty, because ending objects may add scenes. The survivors are
    // first in the list and so end last.
    while (!loaded->scenes.empty()) {
        auto scene = loaded->scenes.back();
        loaded->scenes.pop_back();
        scene->Destroy();
    }
}

std::vector<Ref<SceneObject>> Scenes::Roots() {
    std::vector<Ref<SceneObject>> roots;
    for (auto& scene : loaded->scenes)
        for (SceneObject* root : scene->children())
            if (root->isShown()) roots.emplace_back(root);
    return roots;
}

SceneObject& Scenes::ActiveRoot() {
    if (!loaded->active) Add("");
    return *loaded->active;
}

SceneObject& Scenes::SurvivorsRoot() {
    for (auto& scene : loaded->scenes)
        if (scene->name == survivors) return *scene;
    auto* scene = new SceneObject;
    scene->isScene = scene->isActiveInScene = true;
    scene->name = survivors;
    loaded->scenes.emplace(loaded->scenes.begin(), scene);
    return *scene;
}
