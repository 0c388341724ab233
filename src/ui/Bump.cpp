/*
 * Plays the "bump" motion as one scale tween per step, each delayed until the earlier ones have
 * ended.
 */
#include "ui/Bump.h"

#include "engine/animate/Tween.h"
#include "engine/ui/Style.h"

void Bump(SceneObject& object, float delay) {
    const Motion bump = "bump";
    Tween::KillAll(object);
    for (size_t i = 0; i < bump.time.size(); delay += bump.time[i++])
        object.ScaleTo(bump.scale.at(i + 1), bump.time[i])->Use(bump.ease)->Wait(delay);
}
