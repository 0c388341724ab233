#pragma once
#include "engine/ui/Control.h"

/// Makes a text or button say how to start a run, how to steer and so on: by finger, mouse or keyboard, whichever the
/// player uses.
///
///     { "is": ["Text", "InputHint"], "about": "steering", "style": "body", "bottom": 40 }
class InputHint final : public Control {
public:
    enum About : int { StartButton, Steering, Catching, Continuing, StartText };
    About about = StartButton;
    FIELDS(about)

    /// Returns the text for the input that the player used last.
    static const char* TextFor(About about);

protected:
    void OnCreate() override { OnFrame(); }
    void OnFrame() override;
};
