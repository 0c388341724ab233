#pragma once
#include "engine/object/SceneObject.h"

class CameraShake;

/// Saves the camera shake that was set in the workshop. With `--dev`, all levels use it until `Reset`.
namespace ShakeSettings {

Ref<CameraShake> Shake(); ///< returns the shake of the current level, or nullptr

void Save();
void Apply();
void Reset();

} // namespace ShakeSettings
