/*
 * Animates a rain of diamonds without simulating it: At works out a drop's place from fallTime,
 * its index and the camera, so drawing and catching agree on it. Build has to run first, since it
 * sets up the camera and the colours that the rest reads. Catch marks a drop's current fall as
 * caught, which hides it until its next fall, and starts a flight that Append draws by the clock.
 * Catches also raise a glow that OnFrame lets fade.
 */
#include "side/RainWorld.h"

#include "engine/animate/Approach.h"
#include "engine/base/Ease.h"
#include "engine/base/Random.h"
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

constexpr float cameraHeight = 8, cameraPitch = -7; ///< in units and in degrees
constexpr float minDistance = 10, maxDistance = 44; ///< units between the camera and a diamond
constexpr float fallSpeed = 15;                     ///< units per second
constexpr float size = 1.5f;
constexpr float splashSeconds = 0.6f, flightSeconds = 0.5f, burstSeconds = 0.4f;
constexpr float effectDistance = 10;           ///< units between the camera and effects placed at a point on the screen
constexpr float catchGlow = 0.3f, maxGlow = 1; ///< how much a catch brightens the world, and the limit
constexpr float glowFadePerSecond = 1.6f;
constexpr float fingerReach = 0.2f; ///< diamonds are caught up to this many screen heights from the finger

/// Returns three numbers from 0 to 1, spread evenly over all drops. The first changes with every fall.
vec3 StartOf(size_t drop, int fall) {
    // y and z are the same in every fall, so a drop keeps its distance and its head start while x
    // moves it sideways.
    return glm::fract(Random::Scattered(int(drop)) + float(fall) * vec3(0.7548777f, 0, 0));
}

} // namespace

void RainWorld::Build() {
    const auto looks = WorldLooks::Read();
    const WorldLook& look = looks.Of("Salt Flats");
    colours = &object().GetOrAdd<ColourSchemes>();
    colours->Init(look);
    surface = colours->Surface(BallShape::Surface(), ColourSchemes::Block);
    diamond = std::make_unique<const Mesh>(Treasures::Mesh("diamonds-small"));
    object().AddChild(scenery, "scenery");
    scenery->Build(look, colours);
    object().AddChild(wave, "wave");
    object().AddChild(camera, "camera");
    camera->fieldOfView = looks.camera.fieldOfView;
    camera->far = looks.camera.far;
    camera->object().position = {0, cameraHeight, 0};
    camera->object().SetEuler({cameraPitch, 0, 0});
    // Falls count from 0, so -1 means not caught yet.
    lastCaughtFall.fill(-1);
}

void RainWorld::OnFrame() {
    // Only the diamonds follow pace: at 0 they hang still while the scenery, the glow and the
    // flights go on.
    fallTime += pace * Time::delta;
    scenery->time += Time::delta;
    // The factor depends on the time passed, so the fade is the same at any frame rate: about a
    // fifth is left after one second.
    targetGlow *= std::exp(-glowFadePerSecond * Time::delta);
    Approach(light.held, targetGlow, 8);
    light.tones.fill(light.held);
    colours->FollowSong(light);
    const vec3 sky = Surroundings::Now().skyTop;
    camera->background = {sky.x, sky.y, sky.z, 1}; // the sky isn't drawn this far up
    scenery->songLight = light;
    scenery->pulse = pulse.At(Time::game);
}

RainWorld::Drop RainWorld::At(size_t drop) const {
    const mat4 lens = camera->ToFrame().lens;
    const float far = glm::mix(minDistance, maxDistance, StartOf(drop, 0).z);
    // far / lens[1][1] is half the visible height at that distance, and size is added so that the
    // diamond starts above it.
    const float top = cameraHeight + far / lens[1][1] + size, fallHeight = top - waterHeight,
                seconds = fallHeight / fallSpeed;
    // The whole part counts finished falls, and the rest is the progress of this one. With 2
    // seconds per fall, a fallTime of 5 and a head start of 0.25, falls is 2.75: two falls are
    // over and this one is 1.5 seconds old.
    const double falls = fallTime / seconds + StartOf(drop, 0).y;
    Drop now{.earlierFalls = int(falls)};
    now.fallSeconds = float(falls - now.earlierFalls) * seconds;
    // Spreads x over the visible width at this distance: a start of 0.75 lies halfway between the
    // centre and an edge. The height stops at the road or the water, whichever is below.
    const auto placeOf = [&](int fall, float height) {
        const float x = (2 * StartOf(drop, fall).x - 1) * far / lens[0][0];
        return vec3(x, std::max(height, std::abs(x) < RoadLines::halfWidth ? roadHeight + 0.1f : waterHeight), far);
    };
    now.place = placeOf(now.earlierFalls, top - fallSpeed * now.fallSeconds);
    now.splashPlace = placeOf(now.earlierFalls - 1, waterHeight + 0.05f);
    return now;
}

void RainWorld::Catch(vec2 finger, vec2 counter) {
    const View view(camera->ToFrame());
    const vec2 screen(Screen::Size()), target = 2.0f * finger / screen - 1.0f;
    const vec3 below = camera->ToWorld(finger.x, finger.y, effectDistance);
    Flight flight{.caughtAt = Time::game, .from = below, .finger = below, .counter = counter};
    // Distances here are in half screen heights, hence the 2. On a screen of 1000 by 2000 pixels
    // the limit of 0.4 is 400 pixels, and a diamond 200 pixels to the side gets 0.4 * 0.5 = 0.2.
    float bestDistance = 2 * fingerReach;
    size_t nearest = dropCount;
    for (size_t i = 0; i < dropCount; ++i) {
        const Drop drop = At(i);
        if (lastCaughtFall[i] == drop.earlierFalls) continue;
        const vec4 onScreen = view.toPicture * vec4(drop.place, 1);
        const float distance = length((vec2(onScreen) / onScreen.w - target) * vec2(screen.x / screen.y, 1));
        if (distance > bestDistance) continue;
        bestDistance = distance;
        nearest = i;
        flight.from = drop.place;
    }
    // Marking the fall, not the drop, brings the diamond back with its next fall.
    if (nearest < dropCount) lastCaughtFall[nearest] = At(nearest).earlierFalls;
    flights[nextFlight] = flight;
    nextFlight = (nextFlight + 1) % flights.size();

    targetGlow = std::min(maxGlow, targetGlow + catchGlow);
    pulse.Accent(Time::game);
}

void RainWorld::ChangeColours() {
    colours->BlendTo(1 - colours->current);
    wave->Wave(camera->ToWorld(float(Screen::Size().x) / 2, float(Screen::Size().y) / 2, effectDistance));
}

void RainWorld::Append(DrawList& list, const View& view) {
    for (size_t i = 0; i < dropCount; ++i) DrawDrop(i, list, view);
    for (const Flight& flight : flights)
        if (Time::game - flight.caughtAt < flightSeconds) DrawFlight(flight, list, view);
}

/// Draws a diamond with a streak of light above it, and a ring where it last hit the ground.
void RainWorld::DrawDrop(size_t index, DrawList& list, const View& view) const {
    const Drop drop = At(index);
    // The ring belongs to the fall before, so it appears while the drop is already falling again,
    // and not if that diamond was caught in the air. The first fall has none before it.
    if (drop.fallSeconds < splashSeconds && drop.earlierFalls > 0 && lastCaughtFall[index] != drop.earlierFalls - 1) {
        const float progress = drop.fallSeconds / splashSeconds,
                    radius = 0.6f + 2.6f * Ease::At(Ease::OutQuad, progress);
        Glows::Ring(list, drop.splashPlace, {radius, 0, 0}, {0, 0, radius}, Colours::diamond * (0.8f * (1 - progress)));
    }
    if (lastCaughtFall[index] == drop.earlierFalls || !view.Shows(drop.place, 4)) return;
    const float turn = 70 * float(index) + 130 * drop.fallSeconds, lean = 16 * std::sin(float(index));
    list.Add(
        {.mesh = diamond.get(), .material = surface.get(), .place = ::At(drop.place, {0, turn, lean}, vec3(size))});
    Glows::Disc(list, drop.place + vec3(0, 2.6f, 0), {0.5f, 0, 0}, {0, 3.2f, 0}, Colours::diamond * 0.35f);
    Glows::Disc(list, drop.place, view.right * 1.5f, view.up * 1.5f, Colours::diamond * 0.4f);
}

/// Draws a caught diamond that leaps towards the camera and flies to the counter, and a burst of light below the
/// finger.
void RainWorld::DrawFlight(const Flight& flight, DrawList& list, const View& view) const {
    const auto time = float(Time::game - flight.caughtAt);
    const float progress = time / flightSeconds;
    const vec3 to = camera->ToWorld(flight.counter.x, flight.counter.y, effectDistance);
    // The leap to the finger is over after a quarter of the flight, while the cubed progress below
    // holds back the pull of the counter: halfway through, the diamond is only an eighth of the
    // way there.
    const vec3 leap = glm::mix(flight.from, flight.finger, std::min(1.0f, 4 * progress));
    const vec3 place = glm::mix(leap, to, progress * progress * progress);
    const float scale = size * glm::mix(1.0f, 0.5f, progress * progress);
    list.Add(
        {.mesh = diamond.get(), .material = surface.get(), .place = ::At(place, {0, 900 * progress, 0}, vec3(scale))});
    Glows::Disc(list, place, view.right * 2.0f, view.up * 2.0f, Colours::diamond * 0.6f, 0);

    const float burst = time / burstSeconds;
    if (burst >= 1) return;
    const float spread = Ease::At(Ease::OutCubic, burst);
    const vec3 colour = glm::mix(Colours::white, Colours::diamond, burst) * (1 - burst);
    Glows::Ring(list, flight.finger, view.right * (0.4f + 1.2f * spread), view.up * (0.4f + 1.2f * spread), colour, 0);
    Glows::Disc(list, flight.finger, view.right * 1.6f, view.up * 1.6f, colour * (0.7f * (1 - burst)), 0);
    constexpr int sparks = 10;
    for (int i = 0; i < sparks; ++i) {
        // Ten steps of 0.63 make about a full circle, and caughtAt turns each burst differently. i
        // * 7 % 5 runs through 0, 2, 4, 1, 3, so neighbouring sparks reach unequally far.
        const float turn = 0.63f * float(i) + 7 * float(flight.caughtAt),
                    reach = (1.3f + 0.25f * float(i * 7 % 5)) * spread;
        const vec3 out = view.right * std::cos(turn) + view.up * std::sin(turn);
        const vec3 across = view.up * std::cos(turn) - view.right * std::sin(turn);
        Glows::Disc(list, flight.finger + out * reach, across * 0.1f, out * 0.32f, colour, 0);
    }
}
