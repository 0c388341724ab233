#pragma once
#include "engine/ui/Control.h"

/// Tells a tap from two quick ones and from a long press.
///
///     { "name": "songs", "is": ["Panel", "PressButtonHandler"], "height": 96 }
///
///     songs->onDoubleClick = [this] { BackToTop(); };
class PressButtonHandler final : public Control {
public:
    float pressDurationTime = 1;
    bool responseOnceByPress = true; ///< otherwise in every frame, as long as the finger stays
    float doubleClickIntervalTime = 0.5f;
    FIELDS(pressDurationTime, responseOnceByPress, doubleClickIntervalTime)

    Callback<> onClick, onDoubleClick, onPress; ///< the first comes when no second tap can follow any more

    bool Takes(Pointer::Kind kind) const override;
    void Take(const Pointer& pointer) override;

private:
    void OnFrame() override;

    bool isDown = false, wasLong = false;
    float heldFor = 0, sinceClick = 0;
    int clicks = 0;
};

/// Can be dragged to anywhere in the rectangle above.
///
///     { "is": ["DeveloperBar", "Row", "AutoDrag"], "left": 12, "bottom": 12 }
class AutoDrag final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    bool keepsGrip = true; ///< else its own zero comes under the finger
    FIELDS(keepsGrip)

    bool Takes(Pointer::Kind kind) const override { return kind >= Pointer::DragBegin && kind <= Pointer::DragEnd; }
    void Take(const Pointer& pointer) override;
};

/// Lets touches through whatever it lies in: a veil with a hole over the one button that is meant.
///
///     { "use": "Veil", "children": [ { "is": "Hole", "left": 48, "top": 40, "width": 96, "height": 96 } ] }
class Hole final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;
};
