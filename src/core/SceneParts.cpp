#include "core/SceneParts.h"

#include "engine/object/Register.h"
#include "engine/object/Scenes.h"

REGISTER(DontDestroyOnLoad)
REGISTER(MonoEvent)
REGISTER(DelayEnableAnim)
REGISTER(ToggleBehaviourByTrigger)

void ToggleBehaviourByTrigger::OnFrame() {
    const auto other = Scenes::Find(comer);
    const bool isClose = other && distance(other->worldPosition(), object().worldPosition()) < reach;
    if (isClose && !isNear && UIElement) UIElement->SetActive(!UIElement->active());
    isNear = isClose;
}
