/*
 * Adds one draw per material to the list, unless the mesh is missing, transparent or out of view.
 */
#include "engine/render/MeshRenderer.h"

#include "engine/object/Register.h"
#include "engine/object/SceneObject.h"

REGISTER(MeshRenderer)

void MeshRenderer::Append(DrawList& list, const View& view) {
    static const Material plain("solid");
    if (!mesh || colour.a <= 0) return;
    const mat4 place = object().ToWorld();
    if (!everywhere && !view.Shows(place, mesh->low, mesh->high)) return;
    MarkAsSeen();
    // Without materials, the loop still runs once, so the mesh is drawn anyway.
    for (size_t i = 0; i < std::max<size_t>(materials.size(), 1); ++i)
        list.Add({.mesh = mesh.get(), .material = &MaterialOr(i, plain), .place = place, .colour = colour});
}
