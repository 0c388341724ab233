#pragma once
#include "engine/object/SceneObject.h"

class CameraShake;

/// How the camera of a level shakes, once the workshop has changed it: in every later run, too, until somebody wants it
/// as the game was built.
namespace CameraData {

Ref<CameraShake> Shake(); ///< what the present level has

void Keep();
void Use();
void Reset();

} // namespace CameraData
