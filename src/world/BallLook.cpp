#include "world/BallLook.h"

#include "engine/object/SceneObject.h"
#include "engine/render/Named.h"
#include "engine/time/Time.h"
#include "world/ColorController.h"
#include "world/SchemeDrawing.h"
#include "world/shapes/MeshBuilder.h"

#include <cmath>

REGISTER(BallModel)

vec3 BallPosture::TurnOf(std::string_view part) const {
    const float side = part.starts_with("left") ? -1 : 1;
    const float turn = 2 * glm::pi<float>();
    const float air = mood == Jump ? std::sin(glm::pi<float>() * glm::clamp(time, 0.0f, 1.0f)) : 0;
    const float sway = std::sin(turn * time * (mood == Jump ? 1 : mood == Win ? 3 : 0.4f));
    const float joy = mood == Win || mood == Attack ? 1 : 0;
    const float sad = mood == Die ? 1 : 0;
    const auto is = [&](std::string_view what) { return part.ends_with(what); };
    if (is("wing") || is("fin")) return {0, 0, side * (60 * air + 70 * joy - 25 * sad + (10 + 15 * joy) * sway)};
    if (is("foot")) return {-50 * air + 20 * joy * sway * side, 0, 0};
    if (is("ear")) return {25 * air + 40 * sad, 0, side * (4 * sway - 12 * air)};
    if (is("tail")) return {20 * air + 25 * joy - 30 * sad, 14 * sway, 0};
    if (is("head")) return {-14 * air - 20 * joy + 25 * sad, 5 * sway, 0};
    if (is("leg")) return {(part.find("front") != part.npos ? -40 : 40) * air, 0, side * (12 * air + 25 * joy)};
    return vec3(0);
}

bool BallPosture::Hides(std::string_view part) const {
    const bool closed = blinks || mood == Die;
    if (part == "eyes") return closed;
    if (part == "closed eyes") return !closed;
    if (part == "spout") return mood == Die || (mood == Jump && time > 0.55f);
    return false;
}

std::shared_ptr<const BallLook> BallLook::Named(std::string_view name) {
    static ::Named<const BallLook> looks;
    return looks.Get(
        name, [](const std::string& wanted) { return std::make_shared<const BallLook>(BallSkin::Named(wanted)); });
}

BallLook::BallLook(const BallSkin& skin) : halo(skin.halo), pose(skin.pose), size(skin.size) {
    for (const BallPart& part : skin.parts)
        parts.push_back({part.name, std::make_unique<const Mesh>(part.mesh), part.joint});
    SchemeDrawing::Dress(surface, BallSkin::Surface(), {});
    surface.order = ColorController::Ball;
    surface.twoSided = true;
}

void BallLook::Draw(DrawList& list, const mat4& place, const BallPosture& posture, float alpha) const {
    for (const Part& part : parts)
        if (!posture.Hides(part.name))
            list.Add({.mesh = part.mesh.get(),
                      .material = &surface,
                      .place = place * At(part.joint * size, posture.TurnOf(part.name), vec3(size)),
                      .colour = {1, 1, 1, alpha}});
}

void BallModel::Append(DrawList& list, const View&) {
    if (shown != ball || !look) look = BallLook::Named(shown = ball);
    constexpr float hopSeconds = 0.7f, hopHeight = 1.2f;
    const auto time = float(std::fmod(Time::game, 720.0));
    BallPosture posture{.time = time, .blinks = std::fmod(time, 5.0f) < 0.3f};
    vec3 place(0);
    if (hops) {
        posture.mood = BallPosture::Jump;
        posture.time = std::fmod(time, hopSeconds) / hopSeconds;
        place.y = 4 * hopHeight * posture.time * (1 - posture.time);
    }
    look->Draw(list, object().ToWorld() * At(place, look->pose + vec3(0, turning * time, 0)), posture, colour.a);
    Seen();
}
