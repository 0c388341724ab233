/*
 * Registers the small components for use in templates, and holds the logic of two that act on
 * child objects.
 */
#include "core/SceneParts.h"

#include "engine/object/Register.h"
#include "engine/object/Scenes.h"

REGISTER(DontDestroyOnLoad)
REGISTER(MonoEvent)
REGISTER(DelayEnableAnim)
REGISTER(SceneVariantSwitch)
REGISTER(ToggleBehaviourByTrigger)

void SceneVariantSwitch::OnCreate() {
    int i = 0;
    // An index beyond the last child hides them all.
    for (auto* child : object().children()) child->SetActive(i++ == chosen);
}

void ToggleBehaviourByTrigger::OnFrame() {
    const auto other = Scenes::Find(comer);
    const bool isClose = other && distance(other->worldPosition(), object().worldPosition()) < reach;
    // Switches only in the frame in which the other object comes within reach. Leaving, or a
    // missing object, just prepares the next switch.
    if (isClose && !isNear && UIElement) UIElement->SetActive(!UIElement->isActive());
    isNear = isClose;
}
