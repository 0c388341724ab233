#pragma once
#include "engine/render/Renderer.h"

/// Draws a mesh at its object's place; with several materials once in each, one over the other.
///
///     { "is": "MeshRenderer", "mesh": "star", "materials": [{ "colour": "#FFD54A" }] }
class MeshRenderer final : public Renderer {
public:
    std::shared_ptr<const Mesh> mesh;
    bool everywhere = false; ///< its shader says where it lies: sky and water
    FIELDS_OF(Renderer, mesh, everywhere)

    void Append(DrawList& list, const View& view) override;
};
