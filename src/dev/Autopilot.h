#pragma once
#include "engine/object/Component.h"

/// Plays by itself, through the same input as a finger.
class Autopilot final : public Component {
public:
    float beside = 0; ///< how far it steers past the blocks' middle

protected:
    void OnLateFrame() override;

private:
    void Hold(bool isPlaying, bool waits, float aside);
    float Steer();
    float SteerBelowLanterns();
    void Catch();

    bool touches = false;
    float drift = 0; ///< what the finger makes up for, as a share of the screen's width
};
