#pragma once
#include "engine/render/MeshData.h"
#include "engine/render/Texture.h"

#include <memory>

/// The coarse grids on which the shaders `sky`, `water` and `strip` draw, and the picture that ripples the water.
/// They follow the camera by themselves; their materials are two-sided, their renderers `everywhere`.
///
///     Mesh sea(Outdoors::Water(-0.085f));
///     Material water("water");
///     water.Set("path", vec3(-0.085f, 0.035f, 0.9f));      // the sun's light on it
///     water.Set("ripple", Outdoors::Ripple());
///     list.Add({.mesh = &sea, .material = &water});
namespace Outdoors {

MeshData Sky();
MeshData Water(float path = 0); ///< finest where the streak of light lies
MeshData Strip(float width, float height);
std::shared_ptr<const Texture> Ripple();

} // namespace Outdoors
