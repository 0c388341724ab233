/*
 * Draws the ball at the place it is given, with its squash, spin, trail, halo, shadow and sparks.
 * A frame first goes through the function for a hop or the one for a fall, which store posture,
 * angles, stretch and light strength; drawing then reads that state without changing it. Hops
 * follow the level clock, while cheering runs on game time. Halo strength also governs the sparks
 * and the shadow, so it is set before the trail is updated.
 */
#include "world/BallView.h"

#include "engine/base/Ease.h"
#include "engine/object/Register.h"
#include "engine/render/Glows.h"
#include "engine/time/Time.h"
#include "music/Performance.h"
#include "world/shapes/MeshBuilder.h"
#include "world/shapes/Scenery.h"

#include <cmath>

REGISTER(BallView)

namespace {

constexpr float rollDegreesPerSecond = 400;
constexpr float tiltDegrees = 22;
constexpr float cheerSeconds = 0.5f, blinkSeconds = 0.3f;
constexpr float opacityThroughRoad = 0.38f;

/// Returns the height of the ball, 1 when round. A landing flattens it, and speed stretches it.
float StretchOf(const BallHop& hop, float seconds) {
    constexpr float maxSpeed = 36, maxStretch = 0.14f, maxSquash = 0.4f, squashSeconds = 0.06f;
    // Speed is 0 halfway through the flight and greatest at both ends. With a gravity of 100 and a
    // flight of 0.5 seconds, it starts at 25, so the height is 1 + 0.097 - 0.4, about 0.70. At
    // 0.25 seconds the height is about 0.99. The result stays above 0, which `Append` needs for
    // its square root.
    const float speed = hop.gravity * std::abs(hop.flightTime / 2 - seconds);
    return 1 + maxStretch * std::min(speed / maxSpeed, 1.0f) - maxSquash * std::exp(-seconds / squashSeconds);
}

} // namespace

Ref<BallView> BallView::Make(const Ref<ColourSchemes>& colours, const Ref<SceneObject>& parent) {
    auto object = SceneObject::New("ball", parent);
    auto& ball = object->Add<BallView>();
    ball.colours = colours;
    auto trail = SceneObject::New("trail", object);
    trail->position.y = Balls::radius;
    ball.trail = trail->Add<Trail>();
    ball.trail->endWidth = 0.31f;
    ball.trail->around = Balls::radius;
    ball.sparks = trail->Add<Particles>();
    // They wait for `SetTrail`, which starts them during a combo.
    ball.sparks->plays = false;
    ball.sparks->loops = true;
    ball.sparks->rate = 50;
    ball.sparks->area = vec3(0.5f);
    ball.sparks->life = {0.25f, 0.6f};
    ball.sparks->speed = {0.3f, 1.4f};
    ball.sparks->size = {0.25f, 0.6f};
    ball.sparks->endSize = 0;
    ball.sparks->colour = {Colours::gold.x, Colours::gold.y, Colours::gold.z, 1};
    ball.ShowAs("pearl");
    return ball;
}

void BallView::ShowAs(std::string_view model) { look = BallLook::Named(model); }

void BallView::Unstack() {
    if (stacked.empty()) return;
    // The last entry is the ball right above the lowest one.
    look = stacked.back();
    stacked.pop_back();
}

void BallView::Wear(std::string_view ornaments) { worn = OrnamentLook::Named(ornaments); }

void BallView::Reset() {
    stacked.clear();
    haloStrength = 1;
    railRingStart = cheeredAt = -1000;
    trailType = BallTrailType::Normal;
    RemoveTrail();
}

void BallView::RemoveTrail() {
    // both the trail and its sparks are cleared when their object becomes active
    trail->object().SetActive(false);
    trail->object().SetActive(true);
}

void BallView::Show(const BallHop& hop, const BallPose& pose, float now) {
    clock = now;
    object().position = pose.position;
    const float seconds = std::max(0.0f, clock - hop.start);
    const float progress = hop.flightTime > 0 ? std::min(1.0f, seconds / hop.flightTime) : 0;
    const bool isWin = hop.kind == BallHop::Kind::Win;
    const auto cheerTime = float(Time::game - cheeredAt);
    // Cheering takes priority, even over a win. A hop's posture gets its progress, the others get
    // seconds.
    if (cheerTime < cheerSeconds)
        posture = {BallPosture::Cheer, cheerTime};
    else if (isWin)
        posture = {BallPosture::Win, seconds};
    else
        posture = {BallPosture::Hop, progress, seconds < blinkSeconds && hop.flightTime > blinkSeconds};
    // Hops are told apart by their start time. `StartHop` has to run before `doesSomersault` is
    // read below.
    const bool isNewHop = std::exchange(hopStart, hop.start) != hop.start;
    if (isNewHop) StartHop(hop);
    // characters run forwards, with their backs to the player
    lean = {isWin || hop.isRiding ? 0 : 16 * (2 * progress - 1), 180 + (isWin ? 540 * seconds : 0), pose.angle};
    if (look->isCharacter() && !isWin && !hop.isRiding) {
        // A whole turn ends where it began, so the angle doesn't jump at the next hop.
        lean.x += doesSomersault ? 360 * Ease::At(Ease::InOutQuad, progress) : 0;
        lean.z += (hopCount % 2 ? 7.0f : -7.0f) * std::sin(glm::pi<float>() * progress);
    }
    turn = look->rolls() ? vec3(std::fmod(clock * rollDegreesPerSecond, 360.0f), 0, tiltDegrees + pose.angle) : lean;
    if (!hop.isRiding) railRingStart = -1000;
    isRiding = hop.isRiding;
    stretch = isRiding || isWin || clock <= hop.start ? 1 : StretchOf(hop, seconds);
    // Has to come before `SetTrail`, which stops the sparks when this is 0.
    haloStrength = 1;

    // rails and spirals keep the trail; any other hop starts a new one, which fades before the ball lands
    const bool isFlying = !hop.isRiding && hop.kind != BallHop::Kind::Spiral && !isWin;
    if (isNewHop && (isFlying || isWin)) trail->Restart();
    // The trail is full until half the flight, half as strong at 0.675 and gone at 0.85.
    SetTrail(isFlying ? 1 - glm::smoothstep(0.5f, 0.85f, progress) : 1);
}

void BallView::StartHop(const BallHop& hop) {
    constexpr float longHopSeconds = 0.5f, pauseSeconds = 2;
    ++hopCount;
    // The difference is absolute so that a clock set back also allows a somersault. After one at
    // 10 seconds, a hop at 11.5 gets none, but one at 12.5 or at 0 may.
    doesSomersault = hop.kind == BallHop::Kind::Vertical && hop.flightTime > longHopSeconds &&
                     std::abs(hop.start - somersaultAt) > pauseSeconds;
    if (doesSomersault) somersaultAt = hop.start;
}

void BallView::ShowFall(const BallPose& pose, float seconds) {
    object().position = pose.position;
    posture = {BallPosture::Die, seconds};
    // Continues from the last angle of the hop, at half the rolling speed. It adds up frame time,
    // so this must run once per frame.
    turn.x += rollDegreesPerSecond * 0.5f * Time::delta;
    stretch = 1;
    isRiding = false;
    haloStrength = std::max(0.0f, 1 - seconds / 0.2f);
    SetTrail(haloStrength);
}

void BallView::SetTrail(float strength) {
    const bool isCombo = trailType == BallTrailType::Combo;
    const vec3 light =
        isCombo ? Colours::gold : glm::mix(colours->scheme[Role::RoadEdge], Colours::white, 0.35f) * 0.9f;
    trail->colour = {light.x, light.y, light.z, strength};
    trail->endColour = trail->colour.WithAlpha(0);
    trail->seconds = isCombo ? 0.35f + 0.25f * colours->comboGold : 0.2f;
    trail->width = isCombo ? 2 + 0.8f * colours->comboGold : 1.5f; // soft edges make the trail look narrower than this
    sparks->rate = 50 + 70 * colours->comboGold;
    const auto song = Performance::Instance();
    // An interrupted song pauses the sparks, and returning here keeps the next line from starting
    // or stopping them. Without a performance, they follow the combo.
    if (song && song->IsInterrupted()) return sparks->Pause();
    haloStrength > 0 && isCombo ? sparks->Play() : sparks->Stop();
}

void BallView::ShowRailRing(float seconds) {
    // Starts at the clock of the last `Show`. A later `Show` with a hop that isn't riding cancels
    // the ring.
    railRingStart = clock;
    railRingSeconds = seconds;
}

void BallView::Cheer() { cheeredAt = Time::game; }

void BallView::Append(DrawList& list, const View& view) {
    const vec3 lowest = object().position, middle = lowest + vec3(0, Balls::radius, 0);
    // Keeps the volume: a height of 0.64 gives a width of 1.25, and 0.64 * 1.25 * 1.25 = 1.
    const float across = 1 / std::sqrt(stretch);
    // Scales around the lowest point, so a squashed ball stays on the ground.
    const mat4 place = At(lowest, vec3(0), {across, stretch, across}) * At({0, Balls::radius, 0});
    DrawThroughRoad(list, place, view.eye);
    DrawBall(list, place);
    if (haloStrength <= 0) return;
    DrawHalo(list, middle, blockBelow ? blockBelow->middle.y : roadHeight);
    if (blockBelow)
        SchemeDrawing::AddShadow(list, *blockBelow, lowest);
    else
        SchemeDrawing::AddOnRoad(list, lowest, vec2(1.9f), look->halo * (0.2f * haloStrength));
    DrawRailRing(list);
    if (isRiding) DrawRailSparks(list);
}

void BallView::DrawBall(DrawList& list, const mat4& middle, float alpha) const {
    const BallLook* top = look.get();
    top->Draw(list, middle * At(vec3(0), turn), posture, alpha);
    vec3 place(0);
    // Runs from the lowest stacked ball to the highest. `top` advances after the body, so inside
    // it is still the ball below: if that one reaches 1 up and the next one 0.8 down, their
    // centres are 1.8 apart. After the loop, it is the ball that wears the ornaments.
    for (size_t i = stacked.size(); i-- > 0; top = stacked[i].get()) {
        place.y += top->reach.y + stacked[i]->reach.x;
        stacked[i]->Draw(list, middle * At(place, lean), posture, alpha);
    }
    if (worn) worn->Draw(list, middle * At(place, lean, vec3(top->ornamentSize)), alpha);
}

/// Keeps the ball visible while it sinks below the road. It is drawn smaller and closer to the camera, which looks the
/// same but is above the road.
void BallView::DrawThroughRoad(DrawList& list, const mat4& middle, vec3 eye) const {
    const float lowest = object().position.y, depth = roadHeight - lowest;
    if (depth <= 0) return;
    // Shrinks around the eye, so directions from the eye stay the same. With the eye 10 above the
    // road, a depth of 2 and a radius of 1, the scale is 10 / 14, and the lowest point ends up 10
    // - 12 * 10 / 14, about 1.4, above the road.
    const float scale = (eye.y - roadHeight) / (eye.y - lowest + 2 * Balls::radius);
    const mat4 nearer = At(eye * (1 - scale), vec3(0), vec3(scale));
    DrawBall(list, nearer * middle, opacityThroughRoad * std::max(0.0f, 1 - depth / 12));
}

/// Fades the halo towards the ground, which would otherwise cut it off in a hard line.
void BallView::DrawHalo(DrawList& list, vec3 middle, float ground) const {
    constexpr float radius = 3.3f;
    // The halo reaches down by `low`, and so no further than the ground. At a height of 1.65,
    // `low` is 0.5 and the brightness at the foot is 0.25 of that at the waist.
    const float height = std::max(0.0f, middle.y - ground), low = std::min(1.0f, height / radius);
    const vec3 light = look->halo * (0.5f * haloStrength * std::min(1.0f, height / Balls::radius));
    const auto corner = [&](float x, float y, float brightness) {
        return Corner{
            middle + vec3(x * radius, y * radius, 0.3f), {x, y, 0, 1}, vec4(light * brightness, Glows::usualFog)};
    };
    const std::array foot{corner(-1, -low, low * low), corner(1, -low, low * low)};
    const std::array waist{corner(-1, 0, 1), corner(1, 0, 1)};
    list.AddQuads(Glows::Light(), nullptr, std::array{foot[0], foot[1], waist[1], waist[0]});
    list.AddQuads(Glows::Light(), nullptr, std::array{waist[0], waist[1], corner(1, 1, 1), corner(-1, 1, 1)});
}

void BallView::DrawRailRing(DrawList& list) const {
    const float progress = (clock - railRingStart) / std::max(railRingSeconds, 0.01f);
    if (progress < 0 || progress >= 1) return;
    const vec3 foot = object().position;
    const float radius = glm::mix(2.4f, 0.8f, progress);
    Glows::Ring(list, foot, {radius, 0, 0}, {0, 0, radius}, Colours::roundPoint * 0.9f);
    Glows::Disc(list, foot - vec3(0, 0.9f, 0), {2, 0, 0}, {0, 0, 2.6f}, Colours::roundPoint * 0.6f);
}

/// Draws the sparks that fly off where the ball touches a rail or a carrier.
void BallView::DrawRailSparks(DrawList& list) const {
    constexpr int count = 16;
    constexpr float seconds = 0.35f;
    const vec3 contact = object().position - vec3(0, 0.4f, 0.2f);
    for (int i = 0; i < count; ++i) {
        // Sparks keep no state: their places follow from the clock and the index. The offset puts
        // them at different stages, and a new `cycle` gives a new side.
        const double cycles = clock / seconds + 0.381966 * i, cycle = std::floor(cycles);
        const auto progress = float(cycles - cycle), side = float(std::sin(7.3 * i + 5.1 * cycle));
        const vec3 offset(3.4f * side * progress, 4.4f * progress * (1.1f - std::abs(side) - progress),
                          -2.6f * progress);
        // Reaching size 0 at the end hides the jump back to the contact.
        const float size = 0.34f * (1 - progress);
        Glows::Disc(list, contact + offset, {size, 0, 0}, {0, size, 0},
                    glm::mix(Colours::white, Colours::goldOnRoad, progress));
    }
}
