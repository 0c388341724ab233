#pragma once
#include "engine/render/MeshData.h"
#include "engine/render/Texture.h"

#include <memory>

/// Meshes for the shaders `sky`, `water` and `strip`, and the texture for ripples on water. The shaders move the meshes
/// along with the camera. Their materials have to be two-sided.
///
///     Mesh sea(Outdoors::Water(-0.085f));
///     Material water("water");
///     water.isTwoSided = true;
///     water.Set("path", vec3(-0.085f, 0.035f, 0.9f));      // the sun's reflection
///     water.Set("ripple", Outdoors::Ripple());
///     list.Add({.mesh = &sea, .material = &water});
namespace Outdoors {

MeshData Sky();
MeshData Water(float path = 0); ///< `path` is the direction of the sun's reflection, where the grid is finest
MeshData Strip(float width, float height); ///< a flat road, `height` units above the origin
std::shared_ptr<const Texture> Ripple();

} // namespace Outdoors
