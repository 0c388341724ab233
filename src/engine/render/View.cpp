/*
 * Derives the camera's directions and five view planes from a frame, so that checking whether
 * something is in view takes only a few dot products.
 */
#include "engine/render/View.h"

#include "engine/base/Global.h"

#include <algorithm>

namespace {

struct Scale {
    float fraction = 1;
};
Global<Scale> worldScale;

} // namespace

void View::SetScale(float fraction) { worldScale->fraction = glm::clamp(fraction, 0.6f, 1.0f); }
float View::scale() { return worldScale->fraction; }

View::View(const Frame& of)
    : frame(of),
      toPicture(of.ToPicture()),
      eye(of.camera[3]),
      right(normalize(vec3(of.camera[0]))),
      up(normalize(vec3(of.camera[1]))),
      forward(normalize(vec3(of.camera[2]))) {
    mat4 rows = transpose(toPicture);
    // A point is in view if -w <= x <= w, and likewise for y. Row 3 plus row 0 gives w + x, which
    // is negative beyond the left edge.
    sides = {rows[3] + rows[0], rows[3] - rows[0], rows[3] + rows[1], rows[3] - rows[1], rows[3] + rows[2]};
    // With normals of length 1, the dot products are distances that can be compared with a radius.
    for (vec4& side : sides) side /= length(vec3(side));
}

bool View::Shows(vec3 middle, float radius) const {
    for (const vec4& side : sides)
        if (dot(side, vec4(middle, 1)) < -radius) return false;
    return true;
}

bool View::Shows(const mat4& place, vec3 low, vec3 high) const {
    float scale = std::max({length(vec3(place[0])), length(vec3(place[1])), length(vec3(place[2]))});
    return Shows(vec3(place * vec4((low + high) / 2.0f, 1)), distance(low, high) / 2 * scale);
}

float View::HeightAt(vec3 place, float fraction) const {
    return 2 * fraction / frame.lens[1][1] * (frame.isFlat() ? 1 : std::max(dot(place - eye, forward), 0.0f));
}
