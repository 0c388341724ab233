/*
 * Adds each glow at the object's place, scaled on a copy so the stored strengths never shrink.
 */
#include "world/GlowGroup.h"

#include "world/SchemeDrawing.h"

void GlowGroup::Append(DrawList& list, const View&) {
    if (strength <= 0 || !colours) return;
    const mat4 place = object().ToWorld();
    for (Glow glow : glows) {
        glow.strength *= strength;
        SchemeDrawing::Add(list, glow, colours->scheme, place);
    }
}
