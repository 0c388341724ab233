/*
 * Carries three values of the camera shake from one run to the next in a small save file. `Keep`
 * writes them from the shake in the scene, `Use` loads them back into it, and `Reset` deletes the
 * file and puts the defaults back.
 */
#include "dev/CameraData.h"

#include "engine/object/Scenes.h"
#include "engine/store/Records.h"
#include "world/CameraShake.h"

namespace {

struct Shaking {
    // The defaults come from a fresh `CameraShake`, so `Put({})` restores what the component
    // starts with.
    float seconds = CameraShake().shakeTimeValue, strength = CameraShake().shakeAmount;
    float swing = CameraShake().decreaseFactor;
    FIELDS(seconds, strength, swing)
};

Files::Path File() { return Files::Saves("camera.json"); }

void Put(const Shaking& how) {
    const auto shake = Scenes::Any<CameraShake>();
    if (!shake) return;
    shake->shakeTimeValue = how.seconds;
    shake->shakeAmount = how.strength;
    shake->decreaseFactor = how.swing;
}

} // namespace

void CameraData::Keep() {
    if (const auto shake = Scenes::Any<CameraShake>())
        Records::Save(File(), Shaking{shake->shakeTimeValue, shake->shakeAmount, shake->decreaseFactor});
}

void CameraData::Use() {
    if (const auto kept = Records::Load<Shaking>(File())) Put(*kept);
}

void CameraData::Reset() {
    Files::Remove(File());
    Put({});
}
