#include "world/JointView.h"

#include "engine/base/Ease.h"
#include "engine/render/Glows.h"
#include "engine/time/Time.h"
#include "world/shapes/RoadLines.h"
#include "world/shapes/Scenery.h"

#include <cmath>

REGISTER(JointView)

namespace {

constexpr float archRadius = RoadLines::halfWidth + 0.6f, thickness = 0.32f;
constexpr float comes = 90, isThere = 60; ///< ahead of the camera
constexpr float runs = 0.9f, way = 170;   ///< seconds and units of the ring

} // namespace

void JointView::Show(const LevelRun& run) {
    count = 0;
    for (int i = run.jumpIndex; i < run.nextLayIndex && count < arches.size(); ++i)
        if (run.points[size_t(i)].Rules().beginsSection) arches[count++] = run.points[size_t(i)].position.z;
}

void JointView::Pass(float z) {
    passed = Time::game;
    from = z;
}

void JointView::Append(DrawList& list, const View& view) {
    const vec3 light = colours->scheme[Role::RoadEdge];
    for (const float z : std::span(arches).first(count)) {
        const float near = 1 - glm::smoothstep(isThere, comes, z - view.eye.z);
        DrawArch({0, roadHeight, z}, archRadius, light * (0.55f * near), list);
    }
    const float share = float(Time::game - passed) / runs;
    if (share >= 1) return;
    const vec3 foot(0, roadHeight, from + way * Ease::At(Ease::InQuad, share));
    DrawArch(foot, archRadius * (1 + 1.2f * share), light * (1 - share), list);
    DrawArch(foot, -archRadius * (1 + 1.2f * share), light * (0.3f * (1 - share)), list); // in the water
}

void JointView::DrawArch(vec3 foot, float radius, vec3 light, DrawList& list) const {
    constexpr int pieces = 28;
    if (light.x + light.y + light.z < 0.02f) return;
    Glows::Strip(list, pieces, [&](int piece, float side) {
        const float angle = glm::pi<float>() * float(piece) / pieces;
        return std::pair(foot + (radius + thickness * side) * vec3(std::cos(angle), std::sin(angle), 0), light);
    });
}
