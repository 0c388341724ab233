#pragma once
#include "world/shapes/Shape.h"

#include <functional>

/// Colour and glow of a shape's corners: the same everywhere, or worked out from a corner's own place and its normal.
struct Tint {
    using Function = std::function<vec4(vec3 place, vec3 normal)>;

    Tint(float grey = 1, float glow = 0) : Tint(vec3(grey), glow) {}
    Tint(vec3 colour, float glow = 0) : fixed(colour, glow) {}
    template <class F>
        requires std::is_invocable_r_v<vec4, F, vec3, vec3>
    Tint(F&& shade) : function(std::forward<F>(shade)) {}

    vec4 At(vec3 place, vec3 normal) const { return function ? function(place, normal) : fixed; }

private:
    vec4 fixed{1};
    Function function;
};

/// Where a shape goes: sized, turned by degrees (z, then x, then y), moved.
mat4 At(vec3 place, vec3 turn = vec3(0), vec3 size = vec3(1));

/// Puts coloured shapes together into one mesh.
struct MeshBuilder {
    mat4 base{1}; ///< moves all that is added from now on
    MeshData mesh;

    MeshBuilder& Add(const MeshData& shape, const mat4& place = mat4(1), const Tint& tint = {});
    /// Keeps the colours.
    MeshBuilder& Append(const MeshData& other, const mat4& place = mat4(1));
    /// Presses everything below this height up to it and drops what became flat.
    MeshBuilder& Floor(float height);
};
