#include "world/BallCtrl.h"

#include "engine/render/MeshRenderer.h"
#include "engine/render/Trail.h"
#include "world/GlowGroup.h"
#include "world/shapes/Balls.h"

REGISTER(BallCtrl)

namespace {

constexpr float turnPerSecond = 400; // degrees, forwards
constexpr float tilt = 22;

} // namespace

Ref<SceneObject> BallCtrl::Make(const Ref<ColorController>& colours, std::string_view name) {
    auto ball = SceneObject::New("ball");
    auto body = SceneObject::New("body", ball);
    body->position.y = Balls::radius;
    const BallSkin skin = BallSkin::Named(name);
    const auto surface = colours->Surface(BallSkin::Surface(), ColorController::Ball);
    for (const BallPart& part : skin.parts) {
        auto one = SceneObject::New(std::string(part.name), body);
        one->position = part.joint;
        one->SetActive(!part.hidden);
        auto& renderer = one->Add<MeshRenderer>();
        renderer.mesh = std::make_shared<const Mesh>(part.mesh);
        renderer.materials = {surface};
    }

    auto& halo = SceneObject::New("halo", ball)->Add<GlowGroup>();
    halo.glows = {Glow::Upright({0, Balls::radius, 0.3f}, vec2(3.3f), skin.halo, 0.8f)};
    halo.colours = colours;
    auto trailObject = SceneObject::New("trail", ball);
    trailObject->position.y = Balls::radius;
    auto& trail = trailObject->Add<Trail>();
    trail.colour = Colour{0.68f, 0.9f, 1};
    trail.endColour = trail.colour.WithAlpha(0);
    ball->Add<BallCtrl>();
    return ball;
}

void BallCtrl::Show(const BallPose& pose, float clock) {
    object().position = pose.position;
    object().SetEuler({0, 0, pose.angle});
    body->SetEuler({std::fmod(clock * turnPerSecond, 360.0f), 0, tilt});
}
