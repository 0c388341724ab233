/*
 * Draws half circles of light over the road. Show stores where the section arches stand, and the
 * Send methods store when and where rings started; a new call replaces rings still under way.
 * Append works out everything else afresh from the camera, the combo and the game time, so no ring
 * or golden arch needs updating between frames.
 */
#include "world/ArchView.h"

#include "core/Settings.h"
#include "engine/base/Ease.h"
#include "engine/object/Register.h"
#include "engine/render/Glows.h"
#include "engine/time/Time.h"
#include "world/shapes/RoadLamps.h"
#include "world/shapes/RoadLines.h"
#include "world/shapes/Scenery.h"

#include <cmath>

REGISTER(ArchView)

namespace {

constexpr float archRadius = RoadLines::halfWidth + 0.6f, halfThickness = 0.32f;
constexpr float fadeInFrom = 90, fadeInTo = 60; ///< units ahead of the camera
constexpr float ringSeconds = 0.9f, ringDistance = 170;
constexpr float secondsBetweenRings = 0.26f;
constexpr float minComboGold = 0.6f;             ///< golden arches start to appear at this `comboGold`
constexpr float goldenFrom = 34, goldenTo = 170; ///< units ahead of the camera; nearer arches would hide blocks

} // namespace

void ArchView::Show(const LevelRun& run) {
    archCount = 0;
    // Starts at the target block and stops when `archZ` is full. Later sections get their arch
    // from a later call, once the target has moved on.
    for (int i = run.target; i < run.laid && archCount < archZ.size(); ++i)
        if (run.points[size_t(i)].Rules().beginsSection) archZ[archCount++] = run.points[size_t(i)].position.z;
}

void ArchView::SendRing(float z) {
    SendGoldenRings(z, 1);
    // Must follow the call, which sets the flag to true.
    areRingsGolden = false;
}

void ArchView::SendGoldenRings(float z, int count) {
    ringsSentAt = Time::game;
    ringStartZ = z;
    ringCount = count;
    areRingsGolden = true;
}

void ArchView::Append(DrawList& list, const View& view) {
    const vec3 light = colours->scheme[Role::RoadEdge];
    for (const float z : std::span(archZ).first(archCount)) {
        // Dark from 90 units on, half lit at 75, full from 60 inwards.
        const float near = 1 - glm::smoothstep(fadeInTo, fadeInFrom, z - view.eye.z);
        DrawArch({0, roadHeight, z}, archRadius, light * (0.55f * near), list);
    }
    constexpr float spacing = 2 * RoadLamp::spacing;
    // A `comboGold` of 0.8 reaches 85 units and 1 reaches 170. Below 0.6 the reach is negative and
    // the loop doesn't run.
    const float reach =
        Settings::hasFewEffects ? 0 : goldenTo * (colours->comboGold - minComboGold) / (1 - minComboGold);
    // Rounding up to a multiple of the spacing keeps the arches at fixed places on the road while
    // the camera moves.
    for (float z = std::ceil(view.eye.z / spacing) * spacing; z < view.eye.z + reach; z += spacing) {
        const float ahead = z - view.eye.z, near = glm::smoothstep(goldenFrom - 14, goldenFrom, ahead);
        DrawArch({0, roadHeight, z}, RoadLamp::fromMiddle, Colours::goldOnRoad * (0.5f * near), list);
    }
    const vec3 ring = areRingsGolden ? Colours::gold : light;
    for (int i = 0; i < ringCount; ++i) {
        // Of three rings, the last starts after 0.52 s and is gone after 1.42 s. A negative share
        // means that a ring hasn't started yet.
        const float share = (float(Time::game - ringsSentAt) - secondsBetweenRings * float(i)) / ringSeconds;
        if (share < 0 || share >= 1) continue;
        const vec3 foot(0, roadHeight, ringStartZ + ringDistance * Ease::At(Ease::InQuad, share));
        DrawArch(foot, archRadius * (1 + 1.2f * share), ring * (1 - share), list);
        // the ring's reflection on the road
        DrawArch(foot, -archRadius * (1 + 1.2f * share), ring * (0.3f * (1 - share)), list);
    }
}

// A negative radius mirrors the arch through `foot`, so it hangs below the road.
void ArchView::DrawArch(vec3 foot, float radius, vec3 light, DrawList& list) const {
    constexpr int pieceCount = 28;
    if (light.x + light.y + light.z < 0.02f) return;
    Glows::Strip(list, pieceCount, [&](int piece, float side) {
        // Full light between 30 and 150 degrees, fading to nothing at both feet.
        const float angle = glm::pi<float>() * float(piece) / pieceCount, above = std::min(1.0f, 2 * std::sin(angle));
        return std::pair(foot + (radius + halfThickness * side) * vec3(std::cos(angle), std::sin(angle), 0),
                         light * above);
    });
}
