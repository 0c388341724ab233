#pragma once
#include "engine/ui/Control.h"

/// Makes a text or button say how to start a run or how to steer: by finger, mouse or keyboard, whichever the player
/// uses.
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
