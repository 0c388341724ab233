#include "core/SceneParts.h"

#include "engine/object/Register.h"
#include "engine/object/Scenes.h"

REGISTER(DontDestroyOnLoad)
REGISTER(MonoEvent)
REGISTER(DelayEnableAnim)
REGISTER(ToggleBehaviourByTrigger)

void ToggleBehaviourByTrigger::OnFrame() {
    const auto other = Scenes::Find(comer);
    const bool comes = other && distance(other->worldPosition(), object().worldPosition()) < reach;
    if (comes && !isNear && UIElement) UIElement->SetActive(!UIElement->active());
    isNear = comes;
}
