#pragma once
#include "engine/ui/Text.h"

/// Tells how the ball is steered with what the player has in hand: a finger, the mouse or the keyboard.
///
///     { "is": ["Text", "SteeringHint"], "style": "body", "bottom": 40 }
class SteeringHint final : public Control {
public:
    using Needs = Text;

protected:
    void OnCreate() override { OnFrame(); }
    void OnFrame() override;
};
