#pragma once
#include "engine/render/MeshData.h"
#include "engine/render/Texture.h"

#include <memory>

/// Meshes for the shaders `sky`, `water` and `strip`, and the texture for ripples on water. The shaders move them along
/// with the camera, so use two-sided materials, and renderers that are `everywhere`.
///
///     Mesh sea(Outdoors::Water(-0.085f));
///     Material water("water");
///     water.Set("path", vec3(-0.085f, 0.035f, 0.9f));      // the sun's reflection
///     water.Set("ripple", Outdoors::Ripple());
///     list.Add({.mesh = &sea, .material = &water});
namespace Outdoors {

MeshData Sky();
MeshData Water(float path = 0); ///< `path` is where the sun's reflection is, which needs the finest grid
MeshData Strip(float width, float height);
std::shared_ptr<const Texture> Ripple();

} // namespace Outdoors
