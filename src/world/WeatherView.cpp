/*
 * Moves flakes through a box ahead of the camera without storing them: their places follow from an
 * index and the time. OnFrame picks the weather for the current colour scheme and notes when it
 * changed, while OnEvent notes when lightning or a shower began. Append turns the age of these
 * moments into strengths and calls Draw for the old weather, the new one and the shower. The owner
 * has to keep time up to date, as these ages are measured with it.
 */
#include "world/WeatherView.h"

#include "content/Festival.h"
#include "core/Messages.h"
#include "core/Settings.h"
#include "engine/base/Random.h"
#include "engine/object/Register.h"
#include "engine/render/Glows.h"
#include "music/Performance.h"
#include "world/SchemeDrawing.h"
#include "world/shapes/RoadLines.h"
#include "world/shapes/Scenery.h"

#include <cmath>

REGISTER(WeatherView)

namespace {

constexpr float changeSeconds = 1.5f, showerSeconds = 5, flashSeconds = 1.5f;
/// Minimum size of the space ahead of the camera in which flakes fall. Flakes that leave it come back on the other
/// side.
constexpr vec3 minSpace(52, 30, 58);

/// How a flake, leaf or drop looks and moves.
struct Flake {
    int count;
    vec3 wind;  ///< units per second
    float sway; ///< units to each side
    vec2 size;  ///< half its width and height
    float turnsPerSecond;
    float hole; ///< 0 for none; see `SchemeDrawing::AddFlatShape`
    float sharpness;
    vec3 colour;
    float alpha;
};

Flake FlakeOf(Weather kind) {
    switch (kind) {
    case Weather::Snow: return {190, {-1.2f, -3.2f, 0}, 0.8f, vec2(0.2f), 0, 0, 1, Colours::white, 0.9f};
    case Weather::Petals: return {130, {-2.4f, -2.2f, 0}, 1.6f, {0.46f, 0.28f}, 0.3f, 0, 4, Rgb(0xFFC2D4), 0.95f};
    case Weather::Leaves: return {100, {-3, -2.6f, 0}, 2, {0.5f, 0.22f}, 0.4f, 0, 4, Rgb(0xE8D36A), 0.95f};
    case Weather::Seeds: return {120, {1.4f, 0.5f, 0}, 1.2f, vec2(0.22f), 0, 0, 0.9f, Rgb(0xFFFBE8), 0.9f};
    case Weather::Bubbles: return {60, {0.3f, 1.6f, 0}, 0.9f, vec2(0.42f), 0, 0.72f, 7, Rgb(0xD8F4FF), 0.6f};
    case Weather::Rain: return {220, {-3, -34, 0}, 0, {0.03f, 1.1f}, 0, 0, 1, Rgb(0xDCEBFF), 0.5f};
    case Weather::Confetti: return {150, {0.6f, -2.8f, 0}, 1.2f, {0.34f, 0.2f}, 0.8f, 0, 6, vec3(0), 1};
    case Weather::Clear: break;
    }
    // This has a count of 0, so Draw adds nothing for clear weather.
    return {};
}

vec3 ConfettiColour(int flake) {
    constexpr vec3 colours[] = {Colours::gold, Colours::rose, Colours::roundPoint, Colours::highPoint, Colours::white};
    return colours[flake % int(std::size(colours))];
}

/// Returns the visibility of a flake: 0 in front of the road, 1 next to it and in the sky.
float VisibilityAt(vec3 place, vec3 eye) {
    // A flake level with the eye or higher cannot cover the ground, and the division below needs a
    // positive height difference.
    if (place.y >= eye.y) return 1;
    // A flake halfway down from the eye to the ground gives 2, so 3 units beside the eye become 6
    // on the ground.
    const float far = (eye.y - roadHeight) / (eye.y - place.y); // projects `place` onto the ground
    return glm::smoothstep(RoadLines::halfWidth, RoadLines::halfWidth + 5, std::abs(eye.x + (place.x - eye.x) * far));
}

} // namespace

void WeatherView::Build(const WorldLook& look, const Ref<ColourSchemes>& levelColours) {
    colours = levelColours;
    schemeWeather = look.weather;
    if (!schemeWeather.empty() && schemeWeather[0] == Weather::Clear && Festival::IsOn())
        schemeWeather[0] = look.festival;
    lightningSchemes = look.lightning;
    Messages::ChangeWeather.Add(*this, [this](int event) { OnEvent(event); });
}

void WeatherView::OnEvent(int event) {
    if (!Performance::IsOn()) return;
    if (std::ranges::count(lightningSchemes, event)) lightningAt = time;
    if (event == showerEvent && colours->count() <= showerEvent) showerAt = time;
}

void WeatherView::OnFrame() {
    // The finale's entry follows those of the schemes. A scheme without an entry gets clear
    // weather.
    const auto scheme = size_t(colours->isFinale ? colours->count() : colours->current);
    const Weather wanted = scheme < schemeWeather.size() ? schemeWeather[scheme] : Weather::Clear;
    if (wanted == current) return;
    previous = std::exchange(current, wanted);
    changedAt = time;
}

void WeatherView::Append(DrawList& list, const View& view) {
    if (Settings::hasFewEffects) return;
    // 0.3 seconds after a change, the new weather has a strength of 0.2 and the old one 0.8.
    const float share = glm::clamp(float(time - changedAt) / changeSeconds, 0.0f, 1.0f);
    if (share < 1) Draw(previous, 1 - share, list, view);
    Draw(current, share, list, view);
    DrawLightning(list, view);

    const auto since = float(time - showerAt);
    const auto showerWeather = std::ranges::find_if(schemeWeather, [](Weather one) { return one != Weather::Clear; });
    // The shower rises within a quarter of a second and sinks during the last second. It is left
    // out if the same weather is falling already, which would only be drawn twice.
    if (since < showerSeconds && showerWeather != schemeWeather.end() && *showerWeather != current)
        Draw(*showerWeather, std::min({1.0f, 4 * since, showerSeconds - since}), list, view);
}

/// Draws a single flash of lightning behind the hills.
void WeatherView::DrawLightning(DrawList& list, const View& view) const {
    // Halfway through, left is 0.5 and the glow has sunk to a quarter. The bolt gets a further
    // factor of 2 * left, so it starts brighter and fades faster.
    const float left = 1 - float(time - lightningAt) / flashSeconds;
    if (left <= 0) return;
    const vec3 light = glm::mix(colours->scheme[Role::SkyBottom], Colours::white, 0.5f) * (left * left);
    // Depends on the start of the flash, not on the current time, so the bolt keeps its side until
    // it is gone.
    const float sideways = std::fmod(float(lightningAt) * 7, 2.0f) < 1 ? -90 : 90;
    const vec3 foot = vec3(view.eye.x + sideways, 4, view.eye.z + 460);
    Glows::Disc(list, foot + vec3(0, 40, 0), {150, 0, 0}, {0, 95, 0}, light * 0.95f, 0);
    constexpr int steps = 9;
    const auto bolt = [&](int step, float side) {
        const float up = float(step) / steps, bend = std::sin(9.7f * float(step)) + 0.6f * std::sin(4.1f * float(step));
        return std::pair(foot + vec3(7 * bend + side * (1.6f + 2 * up), 86 * up, 0), light * (2 * left));
    };
    Glows::Strip(list, steps, bolt, 0);
}

void WeatherView::Draw(Weather kind, float strength, DrawList& list, const View& view) const {
    const Flake flake = FlakeOf(kind);
    // Keeps the number small, as a float loses its fine steps when it grows.
    const auto passed = float(std::fmod(time, 3600.0));
    const float aspect = view.frame.lens[1][1] / view.frame.lens[0][0];
    // Wide pictures need a wider box: an aspect of 1.5 doubles 52 to 104. The box reaches from 13
    // units below the eye to 17 above it, and from 11 to 69 ahead.
    const vec3 space = minSpace * vec3(std::max(1.0f, aspect / 0.75f), 1, 1),
               low = view.eye - vec3(space.x / 2, 13, -11);
    for (int i = 0; i < flake.count; ++i) {
        const float phase = 2.4f * float(i);
        const vec3 sway = flake.sway * vec3(std::sin(0.9f * passed + phase), 0, std::cos(0.7f * passed + phase));
        // Subtracting low keeps flakes in their place in the world when the camera moves. If it
        // moves 10 units ahead, low.z grows by 10 and inSpace.z sinks by 10 / 58, so place stays
        // the same unless the flake wraps around.
        const vec3 inSpace = glm::fract(Random::Scattered(i) + (flake.wind * passed + sway - low) / space);
        const vec3 place = low + inSpace * space;
        if (place.y < waterHeight) continue;
        // Reaches 1 a quarter of the way in from the near and far ends; 0.1 gives 0.4.
        const float fade = 4 * std::min(inSpace.z, 1 - inSpace.z); // no flake should appear or disappear suddenly
        const float alpha = strength * flake.alpha * std::min(1.0f, fade) * VisibilityAt(place, view.eye);
        if (alpha < 0.02f) continue;

        // Without the checks for 0 here and below, phase alone would tilt and flatten kinds that
        // do not turn, such as rain.
        const float turn = flake.turnsPerSecond * 6.28f * passed + phase,
                    tumble = flake.turnsPerSecond > 0 ? std::cos(1.7f * turn) : 1;
        const vec2 across = flake.turnsPerSecond > 0 ? vec2(std::cos(turn), std::sin(turn)) : vec2(1, 0);
        const vec3 right = (view.right * across.x + view.up * across.y) * flake.size.x,
                   up = (view.up * across.x - view.right * across.y) * (flake.size.y * tumble);
        const vec4 colour(kind == Weather::Confetti ? ConfettiColour(i) : flake.colour, 1);
        SchemeDrawing::AddFlatShape(list, place, right, up, colour * alpha, flake.hole, flake.sharpness);
    }
    if (kind == Weather::Rain) DrawRainRings(strength, list, view);
}

/// Draws rings on the water where raindrops fall.
void WeatherView::DrawRainRings(float strength, DrawList& list, const View& view) const {
    constexpr int count = 70;
    constexpr float seconds = 0.55f;
    constexpr vec2 space(30, 62); // units to each side of the road, and ahead
    for (int i = 0; i < count; ++i) {
        const double cycles = time / seconds + 0.381966 * i, cycle = std::floor(cycles);
        const auto share = float(cycles - cycle);
        // The cycle is part of the seed, so each new ring appears in another place: ring 2 in
        // cycle 3 uses 2 + 70 * 3 = 212.
        const vec3 at = Random::Scattered(i + count * int(std::fmod(cycle, 1000.0)));
        // As in Draw, subtracting the camera's position keeps a ring in its place on the water
        // while the camera moves.
        const float side = i % 2 ? 1 : -1, ahead = glm::fract(at.z - view.eye.z / space.y) * space.y;
        const vec3 place(side * (RoadLines::halfWidth + 1 + at.x * space.x), waterHeight + 0.05f,
                         view.eye.z + 12 + ahead);
        const float radius = 0.2f + 0.9f * share, alpha = 0.5f * strength * (1 - share);
        SchemeDrawing::AddFlatShape(list, place, {radius, 0, 0}, {0, 0, radius}, vec4(0.8f, 0.9f, 1, 1) * alpha, 0.6f,
                                    5);
    }
}
