/*
 * Animates a ball character from its public fields, the time since the last `React` and the game
 * clock. `OnFrame` eases its place and how far it lies down, and `Append` works out the height,
 * spin and tilt anew for each drawing. `ChooseFor` has to run before the first `Append`, which
 * uses `look` without a check.
 */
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
constexpr float followPerSecond = 6, lieDownPerSecond = 4; ///< rates for `Approach`
constexpr float reactionSeconds = 0.45f;

} // namespace

void LanternCompanion::ChooseFor(std::string_view ball) { look = BallLook::Named(ball == "fox" ? "penguin" : "fox"); }

void LanternCompanion::React(bool isLit) {
    reactionStart = Time::game;
    isDucking = !isLit;
    // Lanterns lit in a row alternate between a spin and a high hop. A missed one resets this, so
    // the next lit one brings a spin.
    isSpinning = isLit && !isSpinning;
}

void LanternCompanion::OnFrame() {
    Approach(object().position.x, targetX, followPerSecond);
    Approach(lyingDown, isResting ? 1 : 0, lieDownPerSecond);
}

void LanternCompanion::Append(DrawList& list, const View&) {
    // `arc` climbs from 0 to 1 and back: after 0.225 s, `progress` is 0.5 and `arc` is 4 * 0.5 *
    // 0.5 = 1.
    const float progress = std::min(1.0f, float(Time::game - reactionStart) / reactionSeconds),
                arc = 4 * progress * (1 - progress);
    const float low = isDucking ? std::max(lyingDown, arc) : lyingDown, joy = isDucking ? 0 : arc;
    const float run = std::abs(std::sin(glm::pi<float>() * beats)) * (1 - low);
    const float hop = 0.25f * run + (isSpinning ? 0.35f : 1.1f) * joy,
                spin = isSpinning ? 360 * glm::smoothstep(0.0f, 1.0f, progress) : 0;
    const vec3 feet = object().worldPosition();
    const float flat = 1 - 0.22f * low;
    // The lift shrinks with `flat`, which keeps the squashed character on the floor.
    const mat4 place =
        At(feet + vec3(0, size * look->reach.x * flat + hop, 0), {0, 200 + spin, 12 * low}, size * vec3(1, flat, 1));
    const BallPosture posture{.action = low > 0.5f ? BallPosture::Die
                                        : joy > 0  ? BallPosture::Cheer
                                                   : BallPosture::Stand,
                              .time = float(std::fmod(Time::game, 720.0))};
    look->Draw(list, place, posture);
    SchemeDrawing::AddOnRoad(list, feet, vec2(1.2f), look->halo * 0.16f);
}
