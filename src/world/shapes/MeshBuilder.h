#pragma once
#include "world/shapes/Shape.h"

#include <functional>

/// The colour and glow of a shape: the same everywhere, or computed for each vertex. The function gets the vertex's
/// place within the shape, but its normal as it is in the finished mesh.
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

/// Returns a matrix that scales a shape, turns it around z, then x, then y (in degrees), and moves it.
mat4 At(vec3 place, vec3 turn = vec3(0), vec3 size = vec3(1));

/// Combines coloured shapes into one mesh.
struct MeshBuilder {
    mat4 base{1}; ///< applied to everything added from now on
    MeshData mesh;

    MeshBuilder& Add(const MeshData& shape, const mat4& place = mat4(1), const Tint& tint = {});
    /// Adds a mesh and keeps its colours.
    MeshBuilder& Append(const MeshData& other, const mat4& place = mat4(1));
    /// Raises everything below `height` to that height, and removes the triangles that become flat.
    MeshBuilder& FlattenBelow(float height);
};
