#include "world/FinishView.h"

#include "engine/base/Ease.h"
#include "engine/base/Random.h"
#include "engine/render/Glows.h"
#include "engine/time/Time.h"
#include "world/SchemeDrawing.h"
#include "world/shapes/RoadLines.h"
#include "world/shapes/Scenery.h"

REGISTER(FinishView)

namespace {

constexpr float archRadius = RoadLines::halfWidth + 1.2f;
constexpr int lamps = 11, pieces = 3 * lamps, sparks = 30;
constexpr float nextRocket = 0.13f, riseSeconds = 0.2f;
constexpr float seenFrom = 190;

/// Directions spread evenly over a ball.
vec3 Direction(int spark) {
    const float height = 1 - 2 * (float(spark) + 0.5f) / sparks, around = 2.399963f * float(spark);
    const float wide = std::sqrt(1 - height * height);
    return {wide * std::cos(around), height, wide * std::sin(around)};
}

} // namespace

void FinishView::Build(const Ref<ColorController>& its, vec2 lifetimes) {
    colours = its;
    RandomSource random(12);
    const vec3 shades[] = {Colours::gold, Colours::roundPoint, Colours::rose, Colours::diamond};
    for (size_t i = 0; i < rockets.size(); ++i) {
        const float side = i % 2 ? 1.0f : -1.0f;
        rockets[i] = {
            .place = {side * random.Between(6.0f, 30.0f), random.Between(20.0f, 35.0f), random.Between(85.0f, 115.0f)},
            .colour = shades[i % std::size(shades)],
            .begun = nextRocket * float(i) - riseSeconds, // the first ones are up there already
            .seconds = random.Between(lifetimes.x, lifetimes.y),
            .size = random.Between(11.0f, 18.0f)};
    }
}

void FinishView::Celebrate() { begun = Time::game; }

void FinishView::Clear() {
    begun = -1000;
    gate = {};
}

void FinishView::Append(DrawList& list, const View& view) {
    if (gate && *gate > view.eye.z && *gate < view.eye.z + seenFrom) DrawGate(list);
    const auto time = float(Time::game - begun);
    for (const Rocket& rocket : rockets) DrawRocket(rocket, {view.eye.x, 0, view.eye.z}, time - rocket.begun, list);
}

void FinishView::DrawGate(DrawList& list) const {
    const vec3 foot(0, roadHeight, *gate), light = glm::mix(colours->scheme[Role::RoadEdge], Colours::gold, 0.5f);
    const float flare = std::max(0.0f, 1 - float(Time::game - begun) / 0.5f);
    Glows::Strip(list, pieces, [&](int piece, float side) {
        const float angle = glm::pi<float>() * float(piece) / pieces, radius = archRadius + 0.55f * side;
        return std::pair(foot + radius * vec3(std::cos(angle), std::sin(angle), 0), light * (0.6f + 0.4f * flare));
    });
    SchemeDrawing::AddOnRoad(list, foot, {1.6f * RoadLines::halfWidth, 4 + 8 * flare}, light * (0.35f + 0.4f * flare));
    for (int i = 0; i < lamps; ++i) {
        const float angle = glm::pi<float>() * (float(i) + 0.5f) / lamps;
        const vec3 place = foot + archRadius * vec3(std::cos(angle), std::sin(angle), 0) - vec3(0, 0, 0.1f);
        const float own = 0.75f + 0.25f * std::sin(5 * float(std::fmod(Time::game, 720.0)) + 2.1f * float(i));
        Glows::Disc(list, place, {1.3f, 0, 0}, {0, 1.3f, 0}, light * (0.55f * own));
        Glows::Disc(list, place, {0.34f, 0, 0}, {0, 0.34f, 0}, Colours::white * own);
    }
}

void FinishView::DrawRocket(const Rocket& rocket, vec3 from, float time, DrawList& list) const {
    if (time < 0 || time > riseSeconds + rocket.seconds) return;
    const vec3 middle = from + rocket.place;
    const auto dot = [&](vec3 place, float radius, vec3 colour) {
        Glows::Disc(list, place, {radius, 0, 0}, {0, radius, 0}, colour, 0);
    };
    if (time < riseSeconds) {
        const float up = Ease::At(Ease::OutQuad, time / riseSeconds);
        return Glows::Bar(list, middle * vec3(1, up, 1) - vec3(0, 2, 0), {0.35f, 0, 0}, {0, 2, 0}, rocket.colour * 0.7f,
                          0);
    }
    const float share = (time - riseSeconds) / rocket.seconds, fade = 1 - share * share;
    dot(middle, rocket.size * 1.3f, rocket.colour * (0.5f * std::max(0.0f, 1 - 3 * share)));
    const vec3 image(middle.x, 2 * waterHeight - middle.y, middle.z);
    Glows::Disc(list, image, {rocket.size, 0, 0}, {0, 2 * rocket.size, 0}, rocket.colour * (0.45f * fade), 0);
    for (int i = 0; i < sparks; ++i) {
        const vec3 out = Direction(i) * (rocket.size * Ease::At(Ease::OutCubic, share));
        const vec3 place = middle + out - vec3(0, 4 * share * share, 0);
        dot(place, 0.75f * fade, rocket.colour * fade);
        dot(place, 0.3f * fade, Colours::white * fade);
    }
}
