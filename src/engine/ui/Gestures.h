#pragma once
#include "engine/ui/Control.h"

/// Distinguishes taps, double taps and long presses.
///
///     { "name": "songs", "is": ["Panel", "PressButtonHandler"], "height": 96 }
///
///     songs->onDoubleClick = [this] { BackToTop(); };
class PressButtonHandler final : public Control {
public:
    float pressDurationTime = 1;          ///< seconds until a press counts as long
    bool responseOnceByPress = true;      ///< false: calls `onPress` in every frame of a long press
    float doubleClickIntervalTime = 0.5f; ///< a second tap within this many seconds makes a double tap
    FIELDS(pressDurationTime, responseOnceByPress, doubleClickIntervalTime)

    Callback<> onClick, onDoubleClick, onPress; ///< `onClick` waits until a second tap would be too late

    bool Takes(Pointer::Kind kind) const override;
    void Take(const Pointer& pointer) override;

private:
    void OnFrame() override;
    void OnDisable() override { isDown = false; }

    bool isDown = false, wasLongPress = false;
    float heldSeconds = 0, secondsSinceClick = 0;
    int taps = 0;
};

/// Lets the player drag an object anywhere within its parent.
///
///     { "is": ["DeveloperBar", "Row", "AutoDrag"], "left": 12, "bottom": 12 }
class AutoDrag final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    bool keepsGrip = true; ///< false: the object's pivot jumps to the finger
    FIELDS(keepsGrip)

    bool Takes(Pointer::Kind kind) const override { return kind >= Pointer::DragBegin && kind <= Pointer::DragEnd; }
    void Take(const Pointer& pointer) override;
};

/// Lets touches through its parent, within its own rectangle. A veil with a hole leaves only the button behind the hole
/// usable.
///
///     { "use": "Veil", "children": [ { "is": "Hole", "left": 48, "top": 40, "width": 96, "height": 96 } ] }
class Hole final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;
};
