#pragma once
#include "engine/object/SceneObject.h"

class CameraShake;

/// Saves the camera shake that was set in the workshop and uses it in every later run, until `Reset`.
namespace CameraData {

Ref<CameraShake> Shake(); ///< returns the shake of the current level, or nullptr

void Save();
void Apply();
void Reset();

} // namespace CameraData
