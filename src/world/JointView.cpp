/*
 * Draws arches of light over the road: standing ones where sections begin, golden ones that come
 * with a combo, and rings that run ahead. Show gathers the section arches again on each call. Pass
 * and Celebrate only store a start time and place, from which Append works out each ring. Build
 * must come before Append, which reads the colours.
 */
#include "world/JointView.h"

#include "core/Settings.h"
#include "engine/base/Ease.h"
#include "engine/object/Register.h"
#include "engine/render/Glows.h"
#include "engine/time/Time.h"
#include "world/shapes/RoadLamps.h"
#include "world/shapes/RoadLines.h"
#include "world/shapes/Scenery.h"

#include <cmath>

REGISTER(JointView)

namespace {

constexpr float archRadius = RoadLines::halfWidth + 0.6f, thickness = 0.32f;
constexpr float comes = 90, isThere = 60;        ///< units ahead of the camera: an arch appears, and is fully visible
constexpr float runs = 0.9f, way = 170;          ///< a ring runs this many units in this many seconds
constexpr float nextRing = 0.26f;                ///< seconds between two rings
constexpr float firstArch = 0.6f;                ///< the combo's glory at which golden arches appear
constexpr float archesFrom = 34, archesTo = 170; ///< units ahead of the camera; closer ones would hide the next blocks

} // namespace

void JointView::Show(const LevelRun& run) {
    count = 0;
    // Takes the first four sections at most, from the next target up to what is laid.
    for (int i = run.target; i < run.laid && count < arches.size(); ++i)
        if (run.points[size_t(i)].Rules().beginsSection) arches[count++] = run.points[size_t(i)].position.z;
}

void JointView::Pass(float z) {
    Celebrate(z, 1);
    // Must follow Celebrate, which sets it to true.
    isGold = false;
}

// Replaces rings that are still running, since only one start is stored.
void JointView::Celebrate(float z, int times) {
    passed = Time::game;
    from = z;
    rings = times;
    isGold = true;
}

void JointView::Append(DrawList& list, const View& view) {
    const vec3 light = colours->scheme[Role::RoadEdge];
    for (const float z : std::span(arches).first(count)) {
        const float near = 1 - glm::smoothstep(isThere, comes, z - view.eye.z);
        DrawArch({0, roadHeight, z}, archRadius, light * (0.55f * near), list);
    }
    constexpr float apart = 2 * RoadLamp::spacing;
    // A glory of 0.8 gives 170 * 0.5 = 85 units. Below 0.6 the reach is negative and the loop
    // doesn't run.
    const float reach = Settings::fewEffects ? 0 : archesTo * (colours->glory - firstArch) / (1 - firstArch);
    // Rounding to multiples of `apart` keeps the arches in place while the camera moves.
    for (float z = std::ceil(view.eye.z / apart) * apart; z < view.eye.z + reach; z += apart) {
        const float ahead = z - view.eye.z, near = glm::smoothstep(archesFrom - 14, archesFrom, ahead);
        DrawArch({0, roadHeight, z}, RoadLamp::fromMiddle, Colours::goldOnRoad * (0.5f * near), list);
    }
    const vec3 ring = isGold ? Colours::gold : light;
    for (int i = 0; i < rings; ++i) {
        // Negative until a later ring's turn comes: the third starts after 0.52 seconds.
        const float share = (float(Time::game - passed) - nextRing * float(i)) / runs;
        if (share < 0 || share >= 1) continue;
        const vec3 foot(0, roadHeight, from + way * Ease::At(Ease::InQuad, share));
        DrawArch(foot, archRadius * (1 + 1.2f * share), ring * (1 - share), list);
        DrawArch(foot, -archRadius * (1 + 1.2f * share), ring * (0.3f * (1 - share)),
                 list); // its reflection in the water
    }
}

void JointView::DrawArch(vec3 foot, float radius, vec3 light, DrawList& list) const {
    constexpr int pieces = 28;
    if (light.x + light.y + light.z < 0.02f) return;
    Glows::Strip(list, pieces, [&](int piece, float side) {
        // Full light from 30 to 150 degrees, fading towards both feet.
        const float angle = glm::pi<float>() * float(piece) / pieces, above = std::min(1.0f, 2 * std::sin(angle));
        return std::pair(foot + (radius + thickness * side) * vec3(std::cos(angle), std::sin(angle), 0), light * above);
    });
}
