#pragma once
#include "engine/object/SceneObject.h"

/// Grows for a moment, as whatever has just changed does. `later`: in so many seconds.
void Bump(SceneObject& object, float later = 0);
