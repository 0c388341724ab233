/*
 * Turns the level's hop and pose into the picture of the ball. Show, or ShowFall after a miss,
 * sets position, posture, rotation, stretch and trail for the frame, and Append draws from that
 * state. Hops and charges run on the level clock, but the joy of Attack runs on game time. A
 * `halo` of 0 marks a ball that is gone: Append then draws only the ball itself, and the sparks
 * stop. Moments set to -1000 lie too far back to have an effect.
 */
#include "world/BallCtrl.h"

#include "engine/base/Ease.h"
#include "engine/object/Register.h"
#include "engine/render/Glows.h"
#include "engine/time/Time.h"
#include "music/Performance.h"
#include "world/shapes/MeshBuilder.h"
#include "world/shapes/Scenery.h"

#include <cmath>

REGISTER(BallCtrl)

namespace {

constexpr float turnPerSecond = 400; // degrees, rolling forwards
constexpr float tilt = 22;
constexpr float joySeconds = 0.5f, blinkSeconds = 0.3f;
constexpr float seenThroughRoad = 0.38f;

/// Returns the height of the ball, 1 when round. A landing flattens it, and speed stretches it.
float StretchOf(const BallHop& hop, float seconds) {
    // The speed is highest at both ends of the flight and 0 in its middle. With gravity 80 and a
    // flight of 0.5 s, the height is 0.68 at the landing, where the flattening outweighs the
    // speed, and about 0.99 halfway.
    constexpr float fastest = 36, longest = 0.14f, flattest = 0.4f, pressed = 0.06f;
    const float speed = hop.gravity * std::abs(hop.flightTime / 2 - seconds);
    return 1 + longest * std::min(speed / fastest, 1.0f) - flattest * std::exp(-seconds / pressed);
}

} // namespace

Ref<BallCtrl> BallCtrl::Make(const Ref<ColourSchemes>& colours, const Ref<SceneObject>& below) {
    auto object = SceneObject::New("ball", below);
    auto& ball = object->Add<BallCtrl>();
    ball.colours = colours;
    auto trail = SceneObject::New("trail", object);
    // The position of the ball's object is its lowest point, so the trail starts one radius
    // higher, in the middle.
    trail->position.y = Balls::radius;
    ball.trail = trail->Add<Trail>();
    ball.trail->endWidth = 0.31f;
    ball.trail->around = Balls::radius;
    ball.sparks = trail->Add<Particles>();
    ball.sparks->plays = false;
    ball.sparks->loops = true;
    ball.sparks->rate = 50;
    ball.sparks->area = vec3(0.5f);
    ball.sparks->life = {0.25f, 0.6f};
    ball.sparks->speed = {0.3f, 1.4f};
    ball.sparks->size = {0.25f, 0.6f};
    ball.sparks->endSize = 0;
    ball.sparks->colour = {Colours::gold.x, Colours::gold.y, Colours::gold.z, 1};
    // Show and Append use `look` without a test, so it needs a value from the start.
    ball.ShowAs("pearl");
    return ball;
}

void BallCtrl::ShowAs(std::string_view model) { look = BallLook::Named(model); }

// Undoes AddOneBall: the last look carried, which is the lowest, becomes the ball again. With none
// carried, the ball keeps its look.
void BallCtrl::SubOneBall() {
    if (carried.empty()) return;
    look = carried.back();
    carried.pop_back();
}

void BallCtrl::Wear(std::string_view ornament) { worn = OrnamentLook::Named(ornament); }

// The present look and the ornament stay; only the carried looks go.
void BallCtrl::init() {
    carried.clear();
    halo = 1;
    charged = attacked = -1000;
    TrailType = BallTrailType::Normal;
    ForgetTrail();
}

void BallCtrl::ForgetTrail() {
    // The sparks sit on the same object and are switched off and on with the trail.
    trail->object().SetActive(false);
    trail->object().SetActive(true);
}

void BallCtrl::Show(const BallHop& hop, const BallPose& pose, float now) {
    clock = now;
    object().position = pose.position;
    const float seconds = std::max(0.0f, clock - hop.start);
    // A hop without flight time stays at its beginning, which avoids a division by zero.
    const float share = hop.flightTime > 0 ? std::min(1.0f, seconds / hop.flightTime) : 0;
    const bool wins = hop.kind == BallHop::Kind::Win;
    const auto joy = float(Time::game - attacked);
    // The joy comes before everything else for half a second, even during a win. A jump also
    // blinks in its first 0.3 s, if it lasts longer than that.
    if (joy < joySeconds)
        posture = {BallPosture::Attack, joy};
    else if (wins)
        posture = {BallPosture::Win, seconds};
    else
        posture = {BallPosture::Jump, share, seconds < blinkSeconds && hop.flightTime > blinkSeconds};
    // Show gets the same hop in many frames, so a new one is recognised by its different start.
    const bool isNew = std::exchange(hopStart, hop.start) != hop.start;
    if (isNew) BeginHop(hop);
    // characters turn their back to the player and run ahead
    lean = {wins || hop.riding ? 0 : 16 * (2 * share - 1), 180 + (wins ? 540 * seconds : 0), pose.angle};
    // The sway goes to the other side with each hop, by up to 7 degrees, and is 0 at both ends. A
    // leap adds one full turn, which ends where it began, so the next hop starts without a jerk.
    if (look->isCharacter() && !wins && !hop.riding) {
        lean.x += leaps ? 360 * Ease::At(Ease::InOutQuad, share) : 0;
        lean.z += (hops % 2 ? 7.0f : -7.0f) * std::sin(glm::pi<float>() * share);
    }
    // A rolling ball takes its angle straight from the clock: 2 s give 800 degrees, which is 80.
    // Other looks use the lean.
    turn = look->rolls() ? vec3(std::fmod(clock * turnPerSecond, 360.0f), 0, tilt + pose.angle) : lean;
    // Leaving the rail ends the charge ring at once, even if its time isn't over.
    if (!hop.riding) charged = -1000;
    rides = hop.riding;
    stretch = rides || wins || clock <= hop.start ? 1 : StretchOf(hop, seconds);
    // ShowFall may have faded it.
    halo = 1;

    // each hop has its own trail, which fades before the camera would look along it
    const bool flies = !hop.riding && hop.kind != BallHop::Kind::Spiral && !wins;
    // Rides and spirals carry on with the trail they already have.
    if (isNew && (flies || wins)) trail->Restart();
    SetTrail(flies ? 1 - glm::smoothstep(0.5f, 0.85f, share) : 1);
}

void BallCtrl::BeginHop(const BallHop& hop) {
    constexpr float longHop = 0.5f, rest = 2;
    ++hops;
    // A leap needs a vertical hop of over 0.5 s, more than 2 s from the last leap. The distance
    // has no sign because the clock can start over: after a leap at 100, a hop at 3 is 97 away and
    // may leap.
    leaps = hop.kind == BallHop::Kind::Vertical && hop.flightTime > longHop && std::abs(hop.start - leaptAt) > rest;
    if (leaps) leaptAt = hop.start;
}

void BallCtrl::ShowFall(const BallPose& pose, float seconds) {
    object().position = pose.position;
    posture = {BallPosture::Die, seconds};
    // Rolls on at half speed from the last angle. It adds up by frame time, so this must run once
    // per frame.
    turn.x += turnPerSecond * 0.5f * Time::delta;
    stretch = 1;
    rides = false;
    // Half the light is left after 0.1 s, and none after 0.2 s.
    halo = std::max(0.0f, 1 - seconds / 0.2f);
    SetTrail(halo);
}

void BallCtrl::SetTrail(float strength) {
    const bool combo = TrailType == BallTrailType::Combo;
    const vec3 light = combo ? Colours::gold : glm::mix(colours->scheme[Role::RoadEdge], Colours::white, 0.35f) * 0.9f;
    trail->colour = {light.x, light.y, light.z, strength};
    trail->endColour = trail->colour.WithAlpha(0);
    // In a combo, the trail lasts from 0.35 s without glory to 0.6 s at a glory of 1.
    trail->seconds = combo ? 0.35f + 0.25f * colours->glory : 0.2f;
    trail->width = combo ? 2 + 0.8f * colours->glory : 1.5f; // looks narrower, because its edges are soft
    sparks->rate = 50 + 70 * colours->glory;
    const auto song = Performance::Instance();
    // An interrupted song pauses the sparks instead of stopping them; the next call after it
    // decides again whether they play.
    if (song && song->IsInterrupted()) return sparks->Pause();
    halo > 0 && combo ? sparks->Play() : sparks->Stop();
}

void BallCtrl::ShowCharge(float seconds) {
    // Starts at the clock last given to Show. The ball must already be riding in the next Show, or
    // that clears the charge.
    charged = clock;
    chargeSeconds = seconds;
}

void BallCtrl::Attack() { attacked = Time::game; }

void BallCtrl::Append(DrawList& list, const View& view) {
    const vec3 lowest = object().position, middle = lowest + vec3(0, Balls::radius, 0);
    // Keeps the volume: at a height of 0.64 the ball is 1.25 times as wide, and 0.64 x 1.25 x 1.25
    // is 1. The scaling starts from the lowest point, so a flattened ball still touches the
    // ground.
    const float across = 1 / std::sqrt(stretch);
    const mat4 place = At(lowest, vec3(0), {across, stretch, across}) * At({0, Balls::radius, 0});
    DrawThroughRoad(list, place, view.eye);
    DrawBall(list, place);
    if (halo <= 0) return;
    DrawHalo(list, middle, below ? below->middle.y : roadHeight);
    if (below)
        SchemeDrawing::AddShadow(list, *below, lowest);
    else
        SchemeDrawing::AddOnRoad(list, lowest, vec2(1.9f), look->halo * (0.2f * halo));
    DrawCharge(list);
    if (rides) DrawContact(list);
}

void BallCtrl::DrawBall(DrawList& list, const mat4& middle, float alpha) const {
    const BallLook* top = look.get();
    top->Draw(list, middle * At(vec3(0), turn), posture, alpha);
    vec3 place(0);
    // Goes backwards because the highest look comes first. Each step adds the upper reach of one
    // look and the lower reach of the next. Carried looks take the lean and don't roll with the
    // ball below them. After the loop, `top` and `place` belong to the highest one, which wears
    // the ornament.
    for (size_t i = carried.size(); i-- > 0; top = carried[i].get()) {
        place.y += top->reach.y + carried[i]->reach.x;
        carried[i]->Draw(list, middle * At(place, lean), posture, alpha);
    }
    if (worn) worn->Draw(list, middle * At(place, lean, vec3(top->ornamentSize)), alpha);
}

/// Keeps a ball below the road visible, fainter as it sinks. It is drawn smaller and closer to the camera: that looks
/// the same, but is above the road.
void BallCtrl::DrawThroughRoad(DrawList& list, const mat4& middle, vec3 eye) const {
    const float lowest = object().position.y, depth = roadHeight - lowest;
    if (depth <= 0) return;
    // Scaling towards the eye leaves the outline on the screen unchanged. The share is chosen so
    // that even a point one diameter below the ball's lowest one ends up at road height. With the
    // eye 6 above the road and the ball 3 below it, it is 6 / (9 + 2 radii).
    const float share = (eye.y - roadHeight) / (eye.y - lowest + 2 * Balls::radius);
    const mat4 nearer = At(eye * (1 - share), vec3(0), vec3(share));
    // At a depth of 6 half of the 0.38 is left, and from 12 on nothing.
    DrawBall(list, nearer * middle, seenThroughRoad * std::max(0.0f, 1 - depth / 12));
}

/// Fades the halo towards the ground, which would otherwise cut it off in a hard line.
void BallCtrl::DrawHalo(DrawList& list, vec3 middle, float ground) const {
    constexpr float radius = 3.3f;
    // The lower edge is drawn at the ground instead of a full radius down. With the middle 1.1
    // above the ground, `low` is a third, and the light there is a ninth of that at the waist.
    const float height = std::max(0.0f, middle.y - ground), low = std::min(1.0f, height / radius);
    const vec3 light = look->halo * (0.5f * halo * std::min(1.0f, height / Balls::radius));
    const auto corner = [&](float x, float y, float share) {
        return Corner{middle + vec3(x * radius, y * radius, 0.3f), {x, y, 0, 1}, vec4(light * share, Glows::usualFog)};
    };
    const std::array foot{corner(-1, -low, low * low), corner(1, -low, low * low)};
    const std::array waist{corner(-1, 0, 1), corner(1, 0, 1)};
    list.AddQuads(Glows::Light(), nullptr, std::array{foot[0], foot[1], waist[1], waist[0]});
    list.AddQuads(Glows::Light(), nullptr, std::array{waist[0], waist[1], corner(1, 1, 1), corner(-1, 1, 1)});
}

void BallCtrl::DrawCharge(DrawList& list) const {
    // The lower limit avoids a division by zero for a charge without duration. The ring narrows
    // from 2.4 to 0.8 and then vanishes.
    const float share = (clock - charged) / std::max(chargeSeconds, 0.01f);
    if (share < 0 || share >= 1) return;
    const vec3 foot = object().position;
    const float radius = glm::mix(2.4f, 0.8f, share);
    Glows::Ring(list, foot, {radius, 0, 0}, {0, 0, radius}, Colours::roundPoint * 0.9f);
    Glows::Disc(list, foot - vec3(0, 0.9f, 0), {2, 0, 0}, {0, 0, 2.6f}, Colours::roundPoint * 0.6f);
}

/// Draws the sparks that fly off where the ball touches a rail.
void BallCtrl::DrawContact(DrawList& list) const {
    constexpr int count = 16;
    constexpr float seconds = 0.35f;
    const vec3 contact = object().position - vec3(0, 0.4f, 0.2f);
    for (int i = 0; i < count; ++i) {
        // Each spark repeats a life of 0.35 s, shifted by its index so that they don't all start
        // together. The number of the life picks a new side each time. Everything follows from the
        // clock, so no spark is stored, and they stand still when the clock does.
        const double lives = clock / seconds + 0.381966 * i, life = std::floor(lives);
        const auto share = float(lives - life), side = float(std::sin(7.3 * i + 5.1 * life));
        // A spark rises and falls back. At a side of 0.5 it is at its starting height again after
        // 0.6 of its life; the further it flies sideways, the lower it stays.
        const vec3 way(3.4f * side * share, 4.4f * share * (1.1f - std::abs(side) - share), -2.6f * share);
        const float size = 0.34f * (1 - share);
        Glows::Disc(list, contact + way, {size, 0, 0}, {0, size, 0},
                    glm::mix(Colours::white, Colours::goldOnRoad, share));
    }
}
