/*
 * Moves a figure between poses with a spring and draws it from a few meshes and lights. `React`
 * gets the next move from `NextMove`, `OnFrame` ends timed moves and pulls the pose towards that
 * of the move, and `Append` places the parts by the current pose, hanging the arms and the head on
 * the matrix of the body. The object's x belongs to the lamp; the body stands beside it. `Build`
 * and `Wear` have to run before the first `Append`, which uses the meshes and `look` without a
 * check.
 */
#include "side/LanternFigure.h"

#include "engine/animate/Approach.h"
#include "engine/base/Random.h"
#include "engine/object/Register.h"
#include "engine/object/SceneObject.h"
#include "engine/render/Glows.h"
#include "engine/time/Time.h"
#include "world/SchemeDrawing.h"
#include "world/shapes/MeshBuilder.h"

#include <cmath>

REGISTER(LanternFigure)

namespace {

constexpr float shoulderHeight = 1.14f, neckHeight = 1.18f, headSize = 0.94f;
constexpr float lampDistance = 1.35f; ///< distance between the lamp and the middle of the body
// Has to match the place of the hand in `Arm`, since `HandAt` and the stretching of the lamp arm
// rely on it.
constexpr float armLength = 0.84f;
constexpr int variantCount = 3;
// The damping is about half the critical value, 2 * sqrt(700) = 53, so a pose overshoots a little
// before it settles.
constexpr float stiffness = 700, damping = 26; // for the spring that moves the figure between poses

/// Returns where the hand is, relative to the shoulder. `turn` is the angle of the arm in degrees; at 0 it hangs down.
vec3 HandAt(float turn) { return armLength * vec3(std::sin(glm::radians(turn)), -std::cos(glm::radians(turn)), 0); }

/// Returns the colour of the coat: darker towards the bottom, with a bright hem and collar.
vec4 Cloth(vec3 place, vec3) {
    const float up = glm::clamp(place.y / shoulderHeight, 0.0f, 1.0f);
    // These limits go with the profile in `Coat`: its points at heights 0.04 and 0.16 fall into
    // the hem, and the one at 1.24 into the collar.
    const bool isTrim = place.y < 0.17f || place.y > 1.1f;
    return isTrim ? vec4(2.2f, 2.3f, 1.6f, 0.8f) : vec4(vec3(0.85f + 0.5f * up), 0.08f);
}

MeshData Coat() {
    constexpr vec2 profile[]{{0.7f, 0.04f}, {0.72f, 0.16f}, {0.6f, 0.2f}, {0.5f, 0.6f}, {0.36f, 1.0f}, {0.2f, 1.24f}};
    MeshBuilder builder;
    builder.Add(Shape::Lathe(profile, 20), mat4(1), Cloth);
    return builder.mesh;
}

/// Builds an arm that hangs down from the shoulder.
MeshData Arm() {
    // The shoulder is the origin of the mesh, so turning the mesh swings the arm around the
    // shoulder.
    MeshBuilder builder;
    builder.Add(Shape::Capsule(0.14f, 0.62f, 10, 4), At({0, -0.4f, 0}), 0.95f);
    builder.Add(Shape::Sphere(0.2f, 12, 8), At({0, -0.84f, 0}), {1.6f, 0.15f});
    return builder.mesh;
}

MeshData Lamp() {
    MeshBuilder builder;
    builder.Add(Shape::Cylinder(0.34f, 0.2f, 0.44f, 12), mat4(1), {1, 1});
    builder.Add(Shape::Cylinder(0.14f, 0.12f, 0.3f, 8), At({0, -0.34f, 0}), 0.35f);
    return builder.mesh;
}

} // namespace

// The values stand for `freeArm`, `lean`, `crouch`, `hop` and `turn`, in this order. `variant` is
// used as an index without a check, so it must be from 0 to 2. A negative `crouch` stretches the
// figure.
FigurePose FigurePose::Of(FigureMove move, int variant) {
    static constexpr FigurePose side[variantCount]{
        {105, 13, -0.12f, 0, 0}, {128, 7, -0.2f, 0.45f, 0}, {85, 20, 0.2f, 0, 30}};
    static constexpr FigurePose both[variantCount]{
        {125, 0, -0.3f, 0, 0}, {100, 0, -0.1f, 0.55f, 0}, {75, 0, 0.3f, 0, 0}};
    // Keeps `freeArm` as it is, because `DrawArms` applies the side of the free arm itself.
    const auto mirrored = [](const FigurePose& pose) {
        return FigurePose{pose.freeArm, -pose.lean, pose.crouch, pose.hop, -pose.turn};
    };
    switch (move) {
    case FigureMove::Run: return {};
    case FigureMove::LeftHit: return side[variant];
    case FigureMove::RightHit: return mirrored(side[variant]);
    case FigureMove::BothHit: return both[variant];
    case FigureMove::MidHit: return {130, 0, -0.35f, 0.8f, 0};
    case FigureMove::LeftHold: return {122, 12, 0.12f, 0, 0};
    case FigureMove::RightHold: return mirrored(Of(FigureMove::LeftHold));
    case FigureMove::BothHold: return {125, 0, -0.15f, 0, 0};
    case FigureMove::LeftHitOnRightHold: return {60, -16, 0, 0.12f, 14};
    case FigureMove::RightHitOnLeftHold: return mirrored(Of(FigureMove::LeftHitOnRightHold));
    case FigureMove::Miss: return {4, -7, 0.5f, 0, 0};
    case FigureMove::Bomb: return {75, 16, 0.3f, 0.4f, 0};
    case FigureMove::Down: return {75, -9, 1.25f, 0, 0};
    case FigureMove::GetUp: return {125, 0, -0.3f, 0.5f, 0};
    }
    return {};
}

void LanternFigure::Build(const Ref<ColourSchemes>& colours) {
    coat = std::make_unique<const Mesh>(Coat());
    arm = std::make_unique<const Mesh>(Arm());
    sole = std::make_unique<const Mesh>(Shape::Sphere(0.24f, 12, 8));
    lamp = std::make_unique<const Mesh>(Lamp());
    cloth =
        colours->Surface({.base = Rgb(0x6A5BD8), .glow = Rgb(0xBFD4FF), .rim = 0.6f, .fog = 0, .hasNeutralLight = true},
                         ColourSchemes::Ball);
    glass = colours->Surface(
        {.base = Colours::white, .glow = Colours::white, .rim = 0.4f, .fog = 0, .hasNeutralLight = true},
        ColourSchemes::Ball);
}

void LanternFigure::Wear(std::string_view ballName, std::string_view ornaments) {
    look = BallLook::Named(ballName);
    worn = OrnamentLook::Named(ornaments);
}

/// Starts the move that an event causes, in a different variant from the previous move.
void LanternFigure::React(FigureEvent event) {
    const FigureMove next = NextMove(move, event);
    // An event that leaves a lasting move unchanged, such as a hold, must not restart it or change
    // its variant. A timed move does start again, so quick strikes each get their own swing.
    if (next == move && SecondsOf(next) <= 0) return;
    move = next;
    moveStart = Time::game;
    // Adding less than `variantCount` but at least 1 can't lead back to the same variant: 2 + 1
    // gives 0.
    variant = (variant + Random::Between(1, variantCount - 1)) % variantCount;
}

void LanternFigure::OnFrame() {
    // `leanPerSpeed` is in degrees for each unit per second
    constexpr float leanPerSpeed = 1.2f, maxLean = 18, leanPerSecond = 16;
    if (const float lasts = SecondsOf(move); lasts > 0 && Time::game - moveStart > lasts) React(FigureEvent::Done);
    const FigurePose aim = FigurePose::Of(move, variant);
    // Long frames are cut to 0.03 s, because the spring would swing out of control with large
    // steps. At 0.1 s, for example, each step would overshoot more than the last.
    const float seconds = std::min(Time::delta, 0.03f), x = object().position.x;
    // The old x minus the new one is negative on the way to the right, and a negative lean is to
    // the right, so the figure leans into its movement. At 10 units per second it leans 12
    // degrees; the limit is reached at 15. The lower limit for `seconds` avoids a division by zero
    // when no time passes.
    const float wanted =
        glm::clamp(leanPerSpeed * (std::exchange(lastX, x) - x) / std::max(seconds, 0.001f), -maxLean, maxLean);
    Approach(sidewaysLean, wanted, leanPerSecond, seconds);
    for (auto part :
         {&FigurePose::freeArm, &FigurePose::lean, &FigurePose::crouch, &FigurePose::hop, &FigurePose::turn}) {
        // The speed is updated first and then moves the pose, which keeps the spring steadier than
        // the reverse order.
        speed.*part += (stiffness * (aim.*part - pose.*part) - damping * speed.*part) * seconds;
        pose.*part += speed.*part * seconds;
    }
}

vec3 LanternFigure::feet() const {
    constexpr float screenEdge = 5.3f;
    vec3 place = object().worldPosition();
    // Near the edge the body stays on the screen while the lamp moves on, and the lamp arm
    // stretches to make up for it. With the lamp at -4.5 on the right, the body would be at -5.85
    // but stops at -5.3.
    place.x = glm::clamp(place.x - side() * lampDistance, -screenEdge, screenEdge);
    return place;
}

void LanternFigure::Append(DrawList& list, const View&) {
    const float breath = 0.03f * float(std::sin(Time::game * 3));
    // The sign of `step` changes with every beat, so the legs take turns: at beat 0.5 the right
    // one is up, at 1.5 the left one. `bounce` peaks once in each beat.
    const float step = isDown() ? 0 : std::sin(glm::pi<float>() * beats), bounce = 0.1f * std::abs(step);
    const float height = 1 - 0.35f * pose.crouch + breath;
    // The spring can push `hop` below 0 on landing; the limit keeps the figure from sinking into
    // the floor.
    const vec3 foot = feet() + vec3(0, std::max(0.0f, pose.hop) + bounce, 0);
    const mat4 body = At(foot, {0, 0, pose.lean + sidewaysLean}, {1, height, 1});
    list.Add({.mesh = coat.get(), .material = cloth.get(), .place = body});
    for (const float leg : {-1.0f, 1.0f}) {
        const float lifted = std::max(0.0f, leg * step);
        // Taking `bounce` off again keeps the standing foot on the floor while the body bobs. A
        // hop still lifts both feet.
        list.Add({.mesh = sole.get(),
                  .material = cloth.get(),
                  .place = At(foot + vec3(0.28f * leg, 0.1f + 0.3f * lifted - bounce, -0.16f - 0.4f * lifted), vec3(0),
                              {1, 0.7f, 1.3f})});
    }
    DrawArms(list, body, 25 * step);
    DrawHead(list, body);

    // Uses `feet()` rather than `foot`, so the light stays on the road during a hop.
    SchemeDrawing::AddOnRoad(list, feet(), vec2(1.9f + 2 * fever),
                             glm::mix(look->halo * 0.2f, Colours::gold * 0.5f, fever));
    if (fever > 0) {
        const float width = 3.1f + 0.25f * std::abs(step);
        Glows::Disc(list, foot + vec3(0, 2.2f, 1), {width, 0, 0}, {0, 2.6f, 0}, Colours::goldOnRoad * (1.5f * fever),
                    0);
    }
}

void LanternFigure::DrawArms(DrawList& list, const mat4& body, float armSwing) const {
    // Going through `body` makes the shoulders follow the lean, the crouch and the hop.
    const auto shoulderOf = [&](float out) { return vec3(body * vec4(out * 0.36f, shoulderHeight, -0.1f, 1)); };
    const vec3 free = shoulderOf(-side());
    list.Add({.mesh = arm.get(), .material = cloth.get(), .place = At(free, {armSwing, 0, -side() * pose.freeArm})});
    // the other arm reaches for the lamp, which is next to the figure on the floor after a lost run
    const vec3 raised = object().worldPosition() + vec3(0, lampHeight(), -0.2f),
               onFloor = feet() + vec3(side() * lampDistance, 0.5f, -0.9f);
    // Among the poses, only `Down` aims for a crouch above 0.7, so the lamp sinks to the floor
    // after a lost run and rises again with `GetUp`. At 0.95 it is halfway.
    const vec3 top = mix(raised, onFloor, glm::smoothstep(0.7f, 1.2f, pose.crouch));
    // The hand grips the lower end of the lamp, 0.5 below its middle.
    const vec3 joint = shoulderOf(side()), toLamp = top - vec3(0, 0.5f, 0) - joint;
    // Measured as in `HandAt`: 0 is straight down, 90 is to the right and 180 is up.
    const float turn = glm::degrees(std::atan2(toLamp.x, -toLamp.y));
    list.Add({.mesh = arm.get(),
              .material = cloth.get(),
              .place = At(joint, {0, 0, turn}, {1, length(toLamp) / armLength, 1})});
    const vec3 shade = max(light, vec3(0.45f)); // the glass is visible even when the lamp is out
    list.Add({.mesh = lamp.get(), .material = glass.get(), .place = At(top), .colour = {shade.x, shade.y, shade.z, 1}});
    Glows::Disc(list, top, {1.1f, 0, 0}, {0, 1.1f, 0}, light * 0.9f, 0);
    if (IsStrike(move)) DrawSwing(list, free);
    const vec3 freeHand = free + HandAt(-side() * pose.freeArm);
    // The lamp is in the left hand of a left-handed figure, so a hold on that side circles the
    // lamp and one on the other side the free hand.
    if (HoldsLeft(move)) DrawWhirl(list, isLeftHanded ? top : freeHand);
    if (HoldsRight(move)) DrawWhirl(list, isLeftHanded ? freeHand : top);
}

/// Draws the trail of the free hand as it strikes.
void LanternFigure::DrawSwing(DrawList& list, vec3 from) const {
    constexpr int steps = 8;
    constexpr float lasts = 0.28f, sweep = 95, width = 0.34f;
    // Falls from 1 to 0 over 0.28 s, which fades the trail. A `MidHit` outlasts it, while a strike
    // of 0.1 s cuts it short.
    const float left = 1 - float(Time::game - moveStart) / lasts;
    if (left <= 0) return;
    Glows::Strip(
        list, steps,
        [&](int step, float edge) {
            const float t = float(step) / steps;
            // The trail ends at the current angle of the arm and starts 95 degrees before it: with
            // the arm at 105, it runs from 10 to 105. It gets wider and brighter towards the hand.
            const vec3 out = HandAt(-side() * (pose.freeArm - sweep * (1 - t)));
            return std::pair(from + out * (1.35f + width * t * edge), light * (1.6f * left * t));
        },
        0);
}

/// Draws lights that circle a hand while it holds a long lantern.
void LanternFigure::DrawWhirl(DrawList& list, vec3 hand) const {
    constexpr int lights = 5;
    constexpr float radius = 0.6f, pace = 11;
    for (int i = 0; i < lights; ++i) {
        const float t = float(i) / lights;
        // The remainder is taken in double precision, since a float would make the circling jerky
        // after a long time. Each light trails the one before it by 0.48 radians.
        const auto turn = float(std::fmod(pace * Time::game, 2 * glm::pi<double>())) - 2.4f * t;
        const float size = 0.36f * (1 - 0.7f * t);
        Glows::Disc(list, hand + radius * vec3(std::cos(turn), std::sin(turn), 0), {size, 0, 0}, {0, size, 0},
                    light * (1 - t), 0);
    }
}

void LanternFigure::DrawHead(DrawList& list, const mat4& body) const {
    const auto since = float(Time::game - moveStart);
    // The spin ends at 360 degrees, which looks like 0, so the head doesn't jump when the move is
    // over. Other moves skip `smoothstep`, which would divide by zero for a duration of 0.
    const float spin = move == FigureMove::MidHit ? 360 * glm::smoothstep(0.0f, SecondsOf(move), since) : 0;
    const float middle = neckHeight + headSize * std::min(look->reach.x, 1.0f); // flat balls sit lower
    // Takes only the position from `body`, so a crouch lowers the head without squashing it.
    const mat4 head =
        At(vec3(body * vec4(0, middle, 0, 1)), {0, pose.turn + spin, pose.lean + sidewaysLean}, vec3(headSize));
    const bool isSad = move == FigureMove::Miss || move == FigureMove::Bomb || move == FigureMove::Down;
    const BallPosture posture{.action = isSad                     ? BallPosture::Die
                                        : move == FigureMove::Run ? BallPosture::Stand
                                                                  : BallPosture::Cheer,
                              .time = float(std::fmod(Time::game, 720.0)),
                              .blinks = std::fmod(Time::game, 5.0) < 0.2};
    look->Draw(list, head * At(vec3(0), look->pose), posture);
    if (isListening) DrawSoundRings(list, vec3(head[3]));
    // Ornaments take over only the y turn of the ball's own pose, so they don't tilt with the rest
    // of it.
    if (worn) worn->Draw(list, head * At(vec3(0), vec3(0, look->pose.y, 0), vec3(look->ornamentSize)));
}

/// Draws rings that spread from both ears with every beat.
void LanternFigure::DrawSoundRings(DrawList& list, vec3 head) const {
    // `t` is the part of the beat that has passed. The rings are black by the time it returns to
    // 0, which hides the restart.
    const float t = beats - std::floor(beats), radius = 0.25f + 0.5f * t;
    for (const float ear : {-1.0f, 1.0f})
        Glows::Ring(list, head + vec3(ear * (0.85f + 0.4f * t), 0.1f, 0), {0.5f * radius, 0, 0}, {0, radius, 0},
                    light * (1 - t), 0);
}
