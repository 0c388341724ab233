#include "side/LanternFigure.h"

#include "engine/object/SceneObject.h"
#include "engine/render/Glows.h"
#include "engine/time/Time.h"
#include "world/SchemeDrawing.h"
#include "world/shapes/MeshBuilder.h"

#include <cmath>

REGISTER(LanternFigure)

namespace {

constexpr float shoulder = 1.14f, headMiddle = 2.12f, headSize = 0.94f;
constexpr float aside = 1.35f; ///< of the lamp from the middle of the body
constexpr float armLength = 0.84f;
constexpr float poseLasts = 0.16f; // seconds until a third of it is left

/// Darker towards the hem, which has a bright edge.
vec4 Cloth(vec3 place, vec3) {
    const float up = glm::clamp(place.y / shoulder, 0.0f, 1.0f);
    const bool isTrim = place.y < 0.17f || place.y > 1.1f;
    return isTrim ? vec4(2.2f, 2.3f, 1.6f, 0.8f) : vec4(vec3(0.85f + 0.5f * up), 0.08f);
}

MeshData Coat() {
    constexpr vec2 profile[]{{0.7f, 0.04f}, {0.72f, 0.16f}, {0.6f, 0.2f}, {0.5f, 0.6f}, {0.36f, 1.0f}, {0.2f, 1.24f}};
    MeshBuilder builder;
    builder.Add(Shape::Lathe(profile, 20), mat4(1), Cloth);
    return builder.mesh;
}

/// Hangs down from the shoulder.
MeshData Arm() {
    MeshBuilder builder;
    builder.Add(Shape::Capsule(0.14f, 0.62f, 10, 4), At({0, -0.4f, 0}), 0.95f);
    builder.Add(Shape::Sphere(0.2f, 12, 8), At({0, -0.84f, 0}), {1.6f, 0.15f});
    return builder.mesh;
}

MeshData Lamp() {
    MeshBuilder builder;
    builder.Add(Shape::Drum(0.34f, 0.2f, 0.44f, 12), mat4(1), {1, 1});
    builder.Add(Shape::Drum(0.14f, 0.12f, 0.3f, 8), At({0, -0.34f, 0}), 0.35f);
    return builder.mesh;
}

} // namespace

const FigurePose& FigurePose::Of(Kind kind) {
    static constexpr FigurePose poses[]{{},
                                        {.freeArm = 105, .lean = 12, .crouch = -0.12f},
                                        {.freeArm = 105, .lean = -12, .crouch = -0.12f},
                                        {.freeArm = 165, .lean = 0, .crouch = -0.3f},
                                        {.freeArm = 140, .lean = 4, .crouch = 0.08f},
                                        {.freeArm = 8, .lean = -7, .crouch = 0.24f}};
    return poses[kind];
}

void LanternFigure::Build(const Ref<ColorController>& colours) {
    coat = std::make_unique<const Mesh>(Coat());
    arm = std::make_unique<const Mesh>(Arm());
    foot = std::make_unique<const Mesh>(Shape::Sphere(0.24f, 12, 8));
    lamp = std::make_unique<const Mesh>(Lamp());
    cloth =
        colours->Surface({.base = Rgb(0x6A5BD8), .glow = Rgb(0xBFD4FF), .rim = 0.6f, .fog = 0, .neutralLight = true},
                         ColorController::Ball);
    glass =
        colours->Surface({.base = Colours::white, .glow = Colours::white, .rim = 0.4f, .fog = 0, .neutralLight = true},
                         ColorController::Ball);
}

void LanternFigure::Wear(std::string_view ball, std::string_view ornament) {
    look = BallLook::Named(ball);
    worn = OrnamentLook::Named(ornament);
}

void LanternFigure::Strike(FigurePose::Kind pose) {
    kind = pose;
    struck = Time::game;
}

FigurePose LanternFigure::Now() const {
    const auto share = std::exp(-float(Time::game - struck) / poseLasts);
    const FigurePose &from = FigurePose::Of(FigurePose::Stand), &to = FigurePose::Of(kind);
    const auto mix = [&](float FigurePose::* part) { return glm::mix(from.*part, to.*part, share); };
    return {mix(&FigurePose::freeArm), mix(&FigurePose::lean), mix(&FigurePose::crouch)};
}

void LanternFigure::Append(DrawList& list, const View&) {
    const FigurePose pose = Now();
    const float side = isLeft ? -1 : 1, breath = 0.03f * float(std::sin(Time::game * 3));
    const float height = 1 - 0.35f * pose.crouch + breath;
    const vec3 feet = object().worldPosition() - vec3(side * aside, 0, 0);
    const mat4 body = At(feet, {0, 0, pose.lean}, {1, height, 1});
    list.Add({.mesh = coat.get(), .material = cloth.get(), .place = body});
    for (const float leg : {-0.28f, 0.28f})
        list.Add({.mesh = foot.get(),
                  .material = cloth.get(),
                  .place = At(feet + vec3(leg, 0.1f, -0.16f), vec3(0), {1, 0.7f, 1.3f})});
    const vec3 top = object().worldPosition() + vec3(0, lampHeight - 0.5f * pose.crouch, -0.2f);
    const auto jointOf = [&](float out) { return vec3(body * vec4(out * 0.36f, shoulder, -0.1f, 1)); };
    list.Add({.mesh = arm.get(), .material = cloth.get(), .place = At(jointOf(-side), {0, 0, -side * pose.freeArm})});
    // the other one reaches to the lamp, wherever that is
    const vec3 joint = jointOf(side), way = top - vec3(0, 0.5f, 0) - joint;
    const float turn = glm::degrees(std::atan2(way.x, -way.y));
    list.Add({.mesh = arm.get(),
              .material = cloth.get(),
              .place = At(joint, {0, 0, turn}, {1, length(way) / armLength, 1})});

    const mat4 head = At(vec3(body * vec4(0, headMiddle, 0, 1)), {0, 0, pose.lean}, vec3(headSize));
    const auto since = float(Time::game - struck);
    const bool joy = since < 0.5f && kind != FigurePose::Miss, sad = since < 0.7f && kind == FigurePose::Miss;
    const BallPosture posture{.mood = joy   ? BallPosture::Attack
                                      : sad ? BallPosture::Die
                                            : BallPosture::Stand,
                              .time = float(std::fmod(Time::game, 720.0)),
                              .blinks = std::fmod(Time::game, 5.0) < 0.2};
    look->Draw(list, head * At(vec3(0), look->pose), posture);
    if (worn) worn->Draw(list, head * At(vec3(0), vec3(0, look->pose.y, 0), vec3(look->girth)));

    list.Add({.mesh = lamp.get(), .material = glass.get(), .place = At(top), .colour = {light.x, light.y, light.z, 1}});
    Glows::Disc(list, top, {1.1f, 0, 0}, {0, 1.1f, 0}, light * 0.9f, 0);
    SchemeDrawing::AddOnRoad(list, feet, vec2(1.9f), look->halo * 0.2f);
    Seen();
}
