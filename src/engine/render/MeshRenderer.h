#pragma once
#include "engine/render/Renderer.h"

/// Draws a mesh at its object's position, once for each of its materials.
///
///     { "is": "MeshRenderer", "mesh": "star", "materials": [{ "colour": "#FFD54A" }] }
class MeshRenderer final : public Renderer {
public:
    std::shared_ptr<const Mesh> mesh;
    bool everywhere = false; ///< drawn even if it seems out of view; for sky and water
    FIELDS_OF(Renderer, mesh, everywhere)

    void Append(DrawList& list, const View& view) override;
};
