#pragma once
#include "engine/render/MeshData.h"

/// A shape that can be drawn, as often as one likes.
///
///     auto box = std::make_shared<Mesh>(Shapes::Box({4.8f, 0.8f, 3}));
///     list.Add({.mesh = box.get(), .material = &gold, .place = place});
///
/// It reaches the graphics card when it is first drawn.
class Mesh {
public:
    explicit Mesh(MeshData data);
    ~Mesh();
    Mesh(const Mesh&) = delete;
    Mesh& operator=(const Mesh&) = delete;

    const uint16_t number; ///< for sorting
    const uint32_t triangles;
    vec3 low{0}, high{0}; ///< the box around it

    /// For drawing: makes it the one in use.
    void Use() const;

private:
    mutable MeshData waiting;
    mutable uint32_t shape = 0, corners = 0, order = 0;
};
