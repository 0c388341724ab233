#pragma once
#include "engine/object/SceneObject.h"

/// Makes an object grow for a moment, to show that it has changed. Starts after `delay` seconds.
void Bump(SceneObject& object, float delay = 0);
