#pragma once
#include "engine/base/Maths.h"

#include <cstdint>
#include <vector>

/// The corners and triangles of a mesh, before it is copied to the graphics card.
struct MeshData {
    struct Vertex {
        vec3 place;
        vec3 normal;
        vec4 colour{1}; ///< alpha is how much it glows by itself, 0 to 1
        vec2 uv{0};
    };
    std::vector<Vertex> vertices;
    std::vector<uint32_t> triangles; ///< three indices in `vertices` per triangle, clockwise when seen from the front
};
