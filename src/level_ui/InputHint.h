#pragma once
#include "engine/ui/Control.h"

/// Tells players on a text or a button how to start a run, or how to steer, with what they use: a finger, the mouse or
/// the keyboard.
///
///     { "is": ["Text", "InputHint"], "about": "steering", "style": "body", "bottom": 40 }
class InputHint final : public Control {
public:
    enum About : int { Start, Steering };
    About about = Start;
    FIELDS(about)

protected:
    void OnCreate() override { OnFrame(); }
    void OnFrame() override;
};
