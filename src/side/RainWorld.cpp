#include "side/RainWorld.h"

#include "engine/animate/Approach.h"
#include "engine/base/Ease.h"
#include "engine/object/Register.h"
#include "engine/render/Glows.h"
#include "engine/render/Screen.h"
#include "engine/time/Time.h"
#include "world/shapes/Balls.h"
#include "world/shapes/MeshBuilder.h"
#include "world/shapes/RoadLines.h"
#include "world/shapes/Treasures.h"

#include <cmath>

REGISTER(RainWorld)

namespace {

constexpr float above = 8, tilt = -7; ///< height and angle of the camera
constexpr float nearest = 10, farthest = 44;
constexpr float speed = 15, size = 1.5f;
constexpr float splashSeconds = 0.6f, flightSeconds = 0.5f, burstSeconds = 0.4f;
constexpr float atHand = 10;              ///< units between the camera and the effects below the finger
constexpr float answers = 0.3f, most = 1; ///< how much a catch brightens the world, and the limit
constexpr float lightFades = 1.6f;        ///< how fast that light fades, per second
constexpr float reachOfHand = 0.2f;       ///< as a fraction of the screen's height

/// Returns three numbers from 0 to 1, spread evenly over all drops. The first changes with every fall.
vec3 Scattered(size_t drop, int fall) {
    return glm::fract(float(drop + 1) * vec3(0.8191725f, 0.6710436f, 0.5497005f) +
                      float(fall) * vec3(0.7548777f, 0, 0));
}

} // namespace

void RainWorld::Build() {
    const auto looks = WorldLooks::Read();
    const WorldLook& look = looks.Of("Salt Flats");
    const auto add = [this](auto& part, const char* name) {
        part = &SceneObject::New(name, &object())->Add<std::remove_reference_t<decltype(*part)>>();
    };
    colours = &object().GetOrAdd<ColourSchemes>();
    colours->Init(look);
    surface = colours->Surface(BallShape::Surface(), ColourSchemes::Block);
    gem = std::make_unique<const Mesh>(Treasures::Mesh("diamonds-small"));
    add(scenery, "scenery");
    scenery->Build(look, colours);
    add(wave, "wave");
    add(camera, "camera");
    camera->fieldOfView = looks.camera.fieldOfView;
    camera->far = looks.camera.far;
    camera->object().position = {0, above, 0};
    camera->object().SetEuler({tilt, 0, 0});
    caught.fill(-1);
}

void RainWorld::OnFrame() {
    fallen += pace * Time::delta;
    scenery->time += Time::delta;
    glow *= std::exp(-lightFades * Time::delta);
    Approach(light.held, glow, 8);
    light.tones.fill(light.held);
    colours->Hear(light);
    const vec3 high = Surroundings::Now().skyTop;
    camera->background = {high.x, high.y, high.z, 1}; // the sky isn't drawn this far up
    scenery->heard = light;
    scenery->swelling = pulse.At(Time::game);
}

RainWorld::Drop RainWorld::At(size_t drop) const {
    const mat4 lens = camera->ToFrame().lens;
    const float far = glm::mix(nearest, farthest, Scattered(drop, 0).z);
    const float top = above + far / lens[1][1] + size, way = top - waterHeight, seconds = way / speed;
    const double falls = fallen / seconds + Scattered(drop, 0).y;
    Drop now{.fall = int(falls)};
    now.since = float(falls - now.fall) * seconds;
    const auto placeOf = [&](int fall, float height) {
        const float x = (2 * Scattered(drop, fall).x - 1) * far / lens[0][0];
        return vec3(x, std::max(height, std::abs(x) < RoadLines::halfWidth ? roadHeight + 0.1f : waterHeight), far);
    };
    now.place = placeOf(now.fall, top - speed * now.since);
    now.foot = placeOf(now.fall - 1, waterHeight + 0.05f);
    return now;
}

void RainWorld::Catch(vec2 finger, vec2 counter) {
    const View view(camera->ToFrame());
    const vec2 screen(Screen::Size()), wanted = 2.0f * finger / screen - 1.0f;
    const vec3 below = camera->ToWorld(finger.x, finger.y, atHand);
    Flight flight{.begun = Time::game, .from = below, .finger = below, .counter = counter};
    float least = 2 * reachOfHand;
    size_t found = drops;
    for (size_t i = 0; i < drops; ++i) {
        const Drop drop = At(i);
        if (caught[i] == drop.fall) continue;
        const vec4 seen = view.toPicture * vec4(drop.place, 1);
        const float apart = length((vec2(seen) / seen.w - wanted) * vec2(screen.x / screen.y, 1));
        if (apart > least) continue;
        least = apart;
        found = i;
        flight.from = drop.place;
    }
    if (found < drops) caught[found] = At(found).fall;
    flights[next] = flight;
    next = (next + 1) % flights.size();

    glow = std::min(most, glow + answers);
    pulse.Accent(Time::game);
}

void RainWorld::ChangeLight() {
    colours->BlendTo(1 - colours->current);
    wave->Wave(camera->ToWorld(float(Screen::Size().x) / 2, float(Screen::Size().y) / 2, atHand));
}

void RainWorld::Append(DrawList& list, const View& view) {
    for (size_t i = 0; i < drops; ++i) DrawDrop(i, list, view);
    for (const Flight& flight : flights)
        if (Time::game - flight.begun < flightSeconds) DrawFlight(flight, list, view);
}

/// Draws a diamond with a streak of light above it, and a ring where it last hit the ground.
void RainWorld::DrawDrop(size_t index, DrawList& list, const View& view) const {
    const Drop drop = At(index);
    if (drop.since < splashSeconds && drop.fall > 0 && caught[index] != drop.fall - 1) {
        const float share = drop.since / splashSeconds, radius = 0.6f + 2.6f * Ease::At(Ease::OutQuad, share);
        Glows::Ring(list, drop.foot, {radius, 0, 0}, {0, 0, radius}, Colours::diamond * (0.8f * (1 - share)));
    }
    if (caught[index] == drop.fall || !view.Shows(drop.place, 4)) return;
    const float turn = 70 * float(index) + 130 * drop.since, lean = 16 * std::sin(float(index));
    list.Add({.mesh = gem.get(), .material = surface.get(), .place = ::At(drop.place, {0, turn, lean}, vec3(size))});
    Glows::Disc(list, drop.place + vec3(0, 2.6f, 0), {0.5f, 0, 0}, {0, 3.2f, 0}, Colours::diamond * 0.35f);
    Glows::Disc(list, drop.place, view.right * 1.5f, view.up * 1.5f, Colours::diamond * 0.4f);
}

/// Draws a caught diamond that leaps towards the camera and flies to the counter, and a burst of light below the
/// finger.
void RainWorld::DrawFlight(const Flight& flight, DrawList& list, const View& view) const {
    const auto time = float(Time::game - flight.begun);
    const float share = time / flightSeconds;
    const vec3 to = camera->ToWorld(flight.counter.x, flight.counter.y, atHand);
    const vec3 leap = glm::mix(flight.from, flight.finger, std::min(1.0f, 4 * share));
    const vec3 place = glm::mix(leap, to, share * share * share);
    const float large = size * glm::mix(1.0f, 0.5f, share * share);
    list.Add({.mesh = gem.get(), .material = surface.get(), .place = ::At(place, {0, 900 * share, 0}, vec3(large))});
    Glows::Disc(list, place, view.right * 2.0f, view.up * 2.0f, Colours::diamond * 0.6f, 0);

    const float burst = time / burstSeconds;
    if (burst >= 1) return;
    const float grown = Ease::At(Ease::OutCubic, burst);
    const vec3 colour = glm::mix(Colours::white, Colours::diamond, burst) * (1 - burst);
    Glows::Ring(list, flight.finger, view.right * (0.4f + 1.2f * grown), view.up * (0.4f + 1.2f * grown), colour, 0);
    Glows::Disc(list, flight.finger, view.right * 1.6f, view.up * 1.6f, colour * (0.7f * (1 - burst)), 0);
    constexpr int sparks = 10;
    for (int i = 0; i < sparks; ++i) {
        const float turn = 0.63f * float(i) + 7 * float(flight.begun),
                    reach = (1.3f + 0.25f * float(i * 7 % 5)) * grown;
        const vec3 out = view.right * std::cos(turn) + view.up * std::sin(turn);
        const vec3 aside = view.up * std::cos(turn) - view.right * std::sin(turn);
        Glows::Disc(list, flight.finger + out * reach, aside * 0.1f, out * 0.32f, colour, 0);
    }
}
