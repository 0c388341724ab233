#include "side/LanternCompanion.h"

#include "engine/animate/Approach.h"
#include "engine/object/Register.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Time.h"
#include "world/SchemeDrawing.h"
#include "world/shapes/MeshBuilder.h"

#include <cmath>

REGISTER(LanternCompanion)

namespace {

constexpr float size = 0.6f;
constexpr float follows = 6, liesDown = 4; ///< fraction of the remaining way per second
constexpr float answers = 0.45f;           ///< seconds

} // namespace

void LanternCompanion::Meet(std::string_view ball) { look = BallLook::Named(ball == "fox" ? "penguin" : "fox"); }

void LanternCompanion::Answer(bool isLit) {
    answered = Time::game;
    ducks = !isLit;
    turns = isLit && !turns;
}

void LanternCompanion::OnFrame() {
    Approach(object().position.x, aim, follows);
    Approach(lies, rests ? 1 : 0, liesDown);
}

void LanternCompanion::Append(DrawList& list, const View&) {
    const float share = std::min(1.0f, float(Time::game - answered) / answers), arc = 4 * share * (1 - share);
    const float low = ducks ? std::max(lies, arc) : lies, joy = ducks ? 0 : arc;
    const float run = std::abs(std::sin(glm::pi<float>() * beats)) * (1 - low);
    const float hop = 0.25f * run + (turns ? 0.35f : 1.1f) * joy,
                spin = turns ? 360 * glm::smoothstep(0.0f, 1.0f, share) : 0;
    const vec3 feet = object().worldPosition();
    const float flat = 1 - 0.22f * low;
    const mat4 place =
        At(feet + vec3(0, size * look->reach.x * flat + hop, 0), {0, 200 + spin, 12 * low}, size * vec3(1, flat, 1));
    const BallPosture posture{.mood = low > 0.5f ? BallPosture::Die
                                      : joy > 0  ? BallPosture::Attack
                                                 : BallPosture::Stand,
                              .time = float(std::fmod(Time::game, 720.0))};
    look->Draw(list, place, posture);
    SchemeDrawing::AddOnRoad(list, feet, vec2(1.2f), look->halo * 0.16f);
    Seen();
}
