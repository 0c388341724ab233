#pragma once
#include "engine/object/Component.h"

/// Plays the game with the same input events as a finger.
class Autopilot final : public Component {
public:
    float offCentre = 0; ///< units by which it misses the middle of each block or lantern

protected:
    void OnLateFrame() override;

private:
    void Hold(bool isPlaying, bool isWaiting, float sideways);
    float Steer();
    float SteerBelowLanterns();
    void TapDiamonds();

    bool isTouching = false;
    float drift = 0; ///< correction of the finger's position, in playfield widths
};
