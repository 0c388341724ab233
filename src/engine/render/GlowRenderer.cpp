/*
 * Turns an object's transform, size and colour into a call to one of the Glows functions.
 */
#include "engine/render/GlowRenderer.h"

#include "engine/object/Register.h"
#include "engine/object/SceneObject.h"
#include "engine/render/Glows.h"

REGISTER(GlowRenderer)

void GlowRenderer::Append(DrawList& list, const View& view) {
    // In the order of the Shape enum, because its value is the index.
    constexpr decltype(&Glows::Disc) shapes[] = {Glows::Disc, Glows::Plate, Glows::Ring,
                                                 Glows::Bar,  Glows::Wall,  Glows::Beam};
    if (colour.a <= 0) return;
    const mat4 place = object().ToWorld();
    vec3 right(place[0]), up(place[1]);
    // Only the directions come from the view; the object's scale stays in the lengths.
    if (faces) {
        right = view.right * length(right);
        up = view.up * length(up);
    }
    right *= size.x;
    up *= size.y;
    const vec3 middle(place[3]);
    if (!view.Shows(middle, length(right) + length(up))) return;
    MarkAsSeen();
    shapes[shape](list, middle, right, up, vec3(vec4(colour)) * colour.a, fog);
}
