#pragma once
#include "engine/render/MeshData.h"

#include <memory>
#include <string_view>

struct Node;

/// A shape that can be drawn, as often as one likes.
///
///     auto box = std::make_shared<Mesh>(Shapes::Box({4.8f, 0.8f, 3}));
///     list.Add({.mesh = box.get(), .material = &gold, .place = place});
///
/// It reaches the graphics card when it is first drawn.
class Mesh {
public:
    /// Says how the mesh of that name is built; that happens when it is first wanted.
    static void Provide(std::string_view name, MeshData (*build)());
    /// The mesh of that name, shared by all. Nothing where none was provided, with a line in the log.
    static std::shared_ptr<const Mesh> Named(std::string_view name);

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

/// In files: its name.
bool ReadValue(const Node& from, std::shared_ptr<const Mesh>& to);
