#pragma once
#include "engine/base/Living.h"
#include "engine/base/Maths.h"

class SceneObject;

/// What a finger or the mouse does to an object. Each kind goes to the nearest object at or above the touched one that
/// takes this kind.
struct Pointer {
    enum Kind { Enter, Exit, Press, Release, Click, DragBegin, Drag, DragEnd, Drop, Wheel };

    Kind kind = Press;
    int finger = 0;
    vec2 position{0};           ///< in units of the canvas, 0 in the middle of the screen
    vec2 moved{0};              ///< since the last event; of the wheel: how far it turned
    Ref<SceneObject> pressed{}; ///< what the finger went down on
};
