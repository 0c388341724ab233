#pragma once
#include "engine/ui/Control.h"

/// Adds touch handlers to any object of the interface. Events without a handler go on to the object's parents, so a
/// card with only `onClick` leaves drags and the wheel to its list.
///
///     card->object().GetOrAdd<Touch>().onClick = [this](const Pointer&) { Choose(); };
///
/// If an object has several controls, this one handles events first.
class Touch final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    Callback<const Pointer&> onEnter, onExit, onPress, onRelease, onClick, onDragBegin, onDrag, onDragEnd, onDrop,
        onWheel;

    bool Takes(Pointer::Kind kind) const override { return bool(HandlerFor(kind)); }
    void Take(const Pointer& pointer) override { HandlerFor(pointer.kind)(pointer); }

private:
    const Callback<const Pointer&>& HandlerFor(Pointer::Kind kind) const;
};
