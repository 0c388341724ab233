#pragma once
#include "engine/ui/Control.h"

/// Lets any object of the interface hear fingers and mouse. It takes only those kinds for which something is set, and
/// lets the others through: a card with `onClick` leaves drags and the wheel to its list.
///
///     card->object().GetOrAdd<Touch>().onClick = [this](const Pointer&) { Choose(); };
///
/// Of several components on one object this hears first, then all others.
class Touch final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    Callback<const Pointer&> onEnter, onExit, onPress, onRelease, onClick, onDragBegin, onDrag, onDragEnd, onDrop,
        onWheel;

    bool Takes(Pointer::Kind kind) const override { return bool(For(kind)); }
    void Take(const Pointer& pointer) override { For(pointer.kind)(pointer); }

private:
    const Callback<const Pointer&>& For(Pointer::Kind kind) const;
};
