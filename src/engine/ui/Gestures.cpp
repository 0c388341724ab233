/*
 * Turns pointer events into taps, double taps and long presses, and moves dragged objects.
 * `PressButtonHandler::Take` only notes what happened; `OnFrame` measures the time and makes the
 * calls, so a tap waits there until a second one would be too late. `AutoDrag` moves the object at
 * once, and pulls it back into its parent when the drag ends.
 */
#include "engine/ui/Gestures.h"

#include "engine/object/Register.h"
#include "engine/time/Time.h"

REGISTER(PressButtonHandler)
REGISTER(AutoDrag)
REGISTER(Hole)

bool PressButtonHandler::Takes(Pointer::Kind kind) const {
    return kind == Pointer::Press || kind == Pointer::Release || kind == Pointer::Exit || kind == Pointer::Click;
}

void PressButtonHandler::Take(const Pointer& pointer) {
    if (pointer.kind == Pointer::Press) {
        isDown = true;
        wasLongPress = false; // may still be true if the last press became a drag
        heldSeconds = 0;
    } else if (pointer.kind == Pointer::Click) {
        // The click that ends a long press is swallowed here, so that it doesn't count as a tap
        // too.
        if (!std::exchange(wasLongPress, false)) ++taps;
    } else {
        isDown = false;
        if (pointer.kind == Pointer::Exit) wasLongPress = false;
    }
}

void PressButtonHandler::OnFrame() {
    if (isDown && !(responseOnceByPress && wasLongPress)) {
        heldSeconds += Time::delta;
        if (heldSeconds > pressDurationTime) {
            wasLongPress = true;
            onPress();
        }
    }
    if (taps == 0) return;
    // Time runs from the first tap; a second one doesn't restart it.
    secondsSinceClick += Time::delta;
    if (secondsSinceClick < doubleClickIntervalTime) return;
    const bool isDouble = taps > 1;
    taps = 0;
    secondsSinceClick = 0;
    isDouble ? onDoubleClick() : onClick();
}

void AutoDrag::Take(const Pointer& pointer) {
    vec3& place = object().position;
    if (pointer.kind == Pointer::Drag)
        place += vec3(keepsGrip ? pointer.moved : pointer.position - vec2(rect().ToCanvas()[3]), 0);
    if (pointer.kind != Pointer::DragEnd || !rect().parent()) return;
    const Area own = rect().inCanvas(), room = rect().parent()->inCanvas();
    place += vec3(max(room.low - own.low, vec2(0)) - max(own.high - room.high, vec2(0)), 0);
}
