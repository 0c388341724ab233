#pragma once
#include "engine/object/SceneObject.h"

/// Shakes its object briefly on every `Messages::Shake`, then puts it back. Kind 1 is a light shake, except on the home
/// screen.
class CameraShake final : public Component {
public:
    enum Direction : int { AnyWay, Up, Left, Forward };

    float shakeTimeValue = 0.2f;                                   ///< seconds
    float shakeAmount = 0.2f;                                      ///< how far it moves at most, in units
    float decreaseFactor = 15;                                     ///< how fast it swings, in radians per second
    float lightTime = 0.1f, lightAmount = 0.05f, lightFactor = 15; ///< the same for a light shake
    Direction ShakeType = Up;
    FIELDS(shakeTimeValue, shakeAmount, decreaseFactor, lightTime, lightAmount, lightFactor, ShakeType)

    void Shake(int kind = 0);

protected:
    void OnCreate() override;
    void OnLateFrame() override;
    void OnDisable() override { SetOffset(vec3(0)); }

private:
    void SetOffset(vec3 next);

    float remainingSeconds = 0;
    float amount = 0; ///< units
    float swing = 0;  ///< radians per second
    vec3 offset{0};   ///< how far the shake has moved the object
};
