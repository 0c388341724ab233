#pragma once
#include "engine/base/Living.h"
#include "engine/base/Maths.h"

class SceneObject;

/// What a finger or the mouse does to an object. Each event goes to the touched object, or to its nearest parent that
/// handles this kind of event.
struct Pointer {
    enum Kind { Enter, Exit, Press, Release, Click, DragBegin, Drag, DragEnd, Drop, Wheel };

    Kind kind = Press;
    int finger = 0;
    vec2 position{0}; ///< in canvas units, measured from the middle of the screen
    vec2 moved{0};    ///< `Drag`: distance since the last event; `DragBegin`: since the press; `Wheel`: in notches
    Ref<SceneObject> pressed{}; ///< the object that the finger went down on
};
