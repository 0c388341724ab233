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
        wasLong = false; // a drag may have ended the last press
        heldFor = 0;
    } else if (pointer.kind == Pointer::Click) {
        if (!std::exchange(wasLong, false)) ++clicks;
    } else {
        isDown = false;
        if (pointer.kind == Pointer::Exit) wasLong = false;
    }
}

void PressButtonHandler::OnFrame() {
    if (isDown && !(responseOnceByPress && wasLong)) {
        heldFor += Time::delta;
        if (heldFor > pressDurationTime) {
            wasLong = true;
            onPress();
        }
    }
    if (clicks == 0) return;
    sinceClick += Time::delta;
    if (sinceClick < doubleClickIntervalTime) return;
    const bool isDouble = clicks > 1;
    clicks = 0;
    sinceClick = 0;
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
