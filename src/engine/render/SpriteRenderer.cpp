/*
 * Draws a sprite as one flat quad: it skips sprites that are transparent or out of view, moves the
 * four corners into the world and hands them to the draw list.
 */
#include "engine/render/SpriteRenderer.h"

#include "engine/object/Register.h"
#include "engine/object/SceneObject.h"

REGISTER(SpriteRenderer)

void SpriteRenderer::Append(DrawList& list, const View& view) {
    static const Material usual = [] {
        Material material("picture");
        material.blend = Material::Over;
        material.order = Material::Fading;
        return material;
    }();
    if (!sprite || colour.a <= 0) return;
    const mat4 place = object().ToWorld();
    const vec2 half = vec2(sprite->size) / 200.0f;
    if (!view.Shows(place, vec3(-half, 0), vec3(half, 0))) return;
    MarkAsSeen();
    const vec4 shade(vec3(vec4(colour)) * colour.a, colour.a);
    std::array<Corner, 4> corners;
    for (size_t i = 0; i < 4; ++i) {
        // Goes round from the lower left: (-1, -1), (1, -1), (1, 1), (-1, 1). The image's rows run
        // downwards, so the lower corners get 1.
        vec2 side(i == 1 || i == 2 ? 1 : -1, i < 2 ? -1 : 1);
        corners[i] = {vec3(place * vec4(half * side, 0, 1)), {(1 + side.x) / 2, (1 - side.y) / 2, 0, 0}, shade};
    }
    list.AddQuads(MaterialOr(0, usual), sprite.get(), corners);
}
