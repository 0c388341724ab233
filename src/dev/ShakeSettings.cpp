/*
 * Stores the shake component above the main camera as JSON among the saves, reads it back into the
 * live component, or returns that component to its defaults.
 */
#include "dev/ShakeSettings.h"

#include "engine/render/Camera.h"
#include "engine/store/Records.h"
#include "world/CameraShake.h"

static Files::Path File() { return Files::Saves("camera.json"); }

Ref<CameraShake> ShakeSettings::Shake() {
    const auto camera = Camera::Main();
    return camera ? camera->object().Above<CameraShake>() : nullptr;
}

void ShakeSettings::Save() {
    if (const auto shake = Shake()) Records::Save(File(), *shake);
}

void ShakeSettings::Apply() {
    const auto shake = Shake();
    const auto kept = Records::Load<Records::Json>(File());
    if (shake && kept) kept->get_to(*shake);
}

void ShakeSettings::Reset() {
    // Goes before the check, so the saved shake is dropped even when there is no camera or shake.
    Files::Remove(File());
    const auto shake = Shake();
    if (!shake) return;
    CameraShake usual;
    usual.ShakeType = shake->ShakeType; // levels shake sideways, which isn't the default
    Records::Json(usual).get_to(*shake);
}
