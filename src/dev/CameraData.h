#pragma once

/// How the camera of a level shakes, once the workshop has changed it: in every later run, too, until somebody wants it
/// as the game was built.
namespace CameraData {

void Keep(); ///< what the present level has
void Use();
void Reset();

} // namespace CameraData
