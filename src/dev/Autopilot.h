#pragma once
#include "engine/object/Component.h"

/// Plays by itself, through the same input as a finger.
class Autopilot final : public Component {
protected:
    void OnLateFrame() override;

private:
    bool touches = false;
};
