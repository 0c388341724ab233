#pragma once
#include "engine/render/DrawList.h"
#include "world/shapes/Glow.h"

/// The top of a block.
struct Ground {
    vec3 middle;
    vec2 half; ///< across and along
};

/// Hands looks and glows, which follow a scheme, to the renderer.
namespace SchemeDrawing {

/// Sets everything that the shader `solid` wants to know. Call it again when the scheme's colours move.
void Dress(Material& material, const Look& look, const Scheme& scheme);

/// `place` is that of the piece to which the glow belongs.
void Add(DrawList& list, const Glow& glow, const Scheme& scheme, const mat4& place = mat4(1), float strength = 1);

/// A soft light that lies on the road and ends at its edges. Radius across and along.
void AddOnRoad(DrawList& list, vec3 place, vec2 radius, vec3 colour);

/// A flat thing that hides a little of what lies behind it: filled, or a ring so wide; `sharp` is its edge.
void AddPaper(DrawList& list, vec3 middle, vec3 right, vec3 up, vec4 colour, float ring = 0, float sharp = 1);

/// The shadow of a ball on what lies below it: the nearer, the smaller and darker.
void AddShadow(DrawList& list, const Ground& ground, vec3 ball);

} // namespace SchemeDrawing
