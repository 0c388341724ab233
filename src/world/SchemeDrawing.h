#pragma once
#include "engine/render/DrawList.h"
#include "world/shapes/Glow.h"

struct BlockTop {
    vec3 middle;
    vec2 halfSize; ///< half its width and length
};

/// Applies the colours of a scheme, and draws lights, flat shapes and shadows.
namespace SchemeDrawing {

/// Sets all values of the shader `solid`. Call it again when the scheme changes.
void Apply(Material& material, const Look& look, const Scheme& scheme);

/// `place` is the transform of the piece that the glow belongs to.
void Add(DrawList& list, const Glow& glow, const Scheme& scheme, const mat4& place = mat4(1), float strength = 1);

/// Adds a soft light on the road, cut off at the road's edges. `radius` is half the light's width and half its length.
void AddOnRoad(DrawList& list, vec3 place, vec2 radius, vec3 colour);

/// Adds a flat disc or ring. Unlike a glow, it covers what is behind it. `hole` is the width of the ring's hole as a
/// fraction of the ring's own width, or 0 for a disc. The higher `sharpness`, the harder the edges.
void AddFlatShape(DrawList& list, vec3 middle, vec3 right, vec3 up, vec4 colour, float hole = 0, float sharpness = 1);

/// Adds the shadow of a ball to the block below it. The lower the ball, the smaller and darker its shadow.
void AddShadow(DrawList& list, const BlockTop& top, vec3 ball);

} // namespace SchemeDrawing
