#pragma once
#include "engine/render/MeshData.h"

/// A 3D shape. It can be drawn any number of times.
///
///     auto box = std::make_shared<Mesh>(Shape::Box({4.8f, 0.8f, 3}));
///     list.Add({.mesh = box.get(), .material = &gold, .place = place});
///
/// It is copied to the graphics card when it is first drawn.
class Mesh {
public:
    explicit Mesh(MeshData data);
    ~Mesh();
    Mesh(const Mesh&) = delete;
    Mesh& operator=(const Mesh&) = delete;

    const uint16_t number; ///< sorts draws with the same material, so that those with the same mesh are together
    const uint32_t triangleCount;
    vec3 low{0}, high{0}; ///< its bounding box

    /// For drawing: selects this mesh.
    void Use() const;

private:
    mutable MeshData pending;                             ///< empty once it is on the graphics card
    mutable uint32_t shape = 0, corners = 0, indices = 0; ///< OpenGL names, 0 until the mesh is first drawn
};
