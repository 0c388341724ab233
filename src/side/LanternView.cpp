#include "side/LanternView.h"

#include "engine/object/Register.h"
#include "engine/object/SceneObject.h"
#include "engine/render/Glows.h"
#include "engine/time/Time.h"
#include "level/LevelSettings.h"
#include "world/shapes/MeshBuilder.h"

#include <cmath>

REGISTER(LanternView)

namespace {

constexpr float halfBurningLength = 7.8f; ///< half the length of the part of the string that burns when a fever starts
constexpr float halfStringLength = 60;    ///< half the length of the string, which is longer than any window is wide
constexpr float growSeconds = 0.6f;       ///< new lanterns grow for this long, so that they don't cover the score
constexpr float halfHeight = 0.95f;       ///< half the height of a lantern
constexpr float smallSize = 0.74f;
constexpr int tilesAcross = 7, tilesAhead = 6;
constexpr vec3 warm = Rgb(0xFFB066), cool = Rgb(0x8FA8FF);
/// How high a lantern is above the floor when it touches the string.
constexpr float heightAboveFloor = LanternView::stringHeight + halfHeight - roadHeight;

/// Builds a paper lantern with ribs and two dark caps. It is brightest at the flame.
MeshData PaperLantern(vec3 endColour) {
    std::vector<vec2> profile;
    constexpr int ribs = 5, steps = 3;
    for (int i = 0; i <= ribs * steps; ++i) {
        const float t = float(i) / (ribs * steps), bend = 2 * t - 1;
        const float belly = 0.86f * std::pow(1 - std::pow(std::abs(bend), 3.2f), 0.5f);
        const float rib = i % steps == 0 ? 0.93f : 1;
        profile.push_back({std::max(0.42f, belly) * rib, 0.78f * bend});
    }
    MeshBuilder lantern;
    lantern.Add(Shape::Lathe(profile, 20), mat4(1), [endColour](vec3 place, vec3) {
        const float flame = std::exp(-2.2f * place.y * place.y);
        const float rib = length(vec2(place.x, place.z)) < 0.8f ? 0.9f : 1;
        return vec4(glm::mix(endColour, vec3(1.12f, 1.08f, 1), flame) * rib, 1);
    });
    for (const float end : {-1.0f, 1.0f})
        lantern.Add(Shape::Cylinder(0.45f, 0.45f, 0.2f, 16), At({0, 0.84f * end, 0}), {vec3(0.2f, 0.14f, 0.26f), 0});
    return lantern.mesh;
}

MeshData Tile() {
    MeshBuilder builder;
    builder.Add(Shape::Flat(Outlines::RoundedRectangle({2.1f, 2.1f}, 0.3f)), At(vec3(0), {-90, 0, 0}), {1, 1});
    return builder.mesh;
}

/// Returns a number from 0 to 9 that looks random, but is always the same for a tile and a beat.
int RandomDigit(int tile, int beat) { return int(uint32_t(tile * 7919 + beat * 104729) * 2654435761u >> 16) % 10; }

/// Returns how much a lantern has grown, 0 to 1. `secondsLeft` is the time until it reaches the string.
float GrowthAt(float secondsLeft) {
    return glm::smoothstep(0.0f, growSeconds, LevelSettings::LanternSeconds() - secondsLeft);
}

/// Returns the size of a lantern. Great ones grow with each moment of light.
float SizeOf(const Lantern& lantern) {
    if (!lantern.isGreat()) return lantern.isSmall ? smallSize : 1;
    return 1.35f + 0.5f * std::min(1.0f, float(lantern.moments) / float(lantern.MomentsNeeded()));
}

} // namespace

void LanternView::Build(const Ref<Stage>& levelStage, const RoadItems& roadItems) {
    stage = levelStage;
    items = &roadItems;
    const auto make = [&](Model& model, const MeshData& shape, const Look& surface, int order) {
        model.mesh = std::make_unique<const Mesh>(shape);
        model.surface = stage->colours->Surface(surface, order);
    };
    using enum ColourSchemes::Order;
    make(dim, PaperLantern({0.42f, 0.46f, 1}),
         {.base = Rgb(0xDDE4FF), .glow = Rgb(0xDDE4FF), .rim = 0.5f, .fog = 0, .hasNeutralLight = true}, Block);
    make(lit, PaperLantern({1, 0.6f, 0.42f}),
         {.base = Rgb(0xFFE2B4), .glow = Rgb(0xFFE9B8), .rim = 0.2f, .fog = 0.2f, .hasNeutralLight = true}, Block);
    make(tile, Tile(), {.base = Colours::white, .glow = Colours::white, .rim = 0, .alpha = 0.34f}, Line);
}

vec3 LanternView::PlaceOf(const Lantern& lantern) { return {lantern.x, stringHeight + halfHeight, 0}; }

std::optional<Item> LanternView::ItemOn(const Lantern& lantern) {
    if (lantern.carries == NoteType::Star) return Item::Star;
    return lantern.carries == NoteType::Diamond ? std::optional(Item::Diamond) : std::nullopt;
}

void LanternView::ShowHit(vec3 place, bool isInMiddle) {
    lastHit = {float(stage->time), place};
    isPrecise = isInMiddle;
}

void LanternView::StartFever(vec3 place) { feverStart = {float(stage->time), place}; }

void LanternView::Append(DrawList& list, const View&) {
    if (!run) return;
    DrawFloor(list);
    DrawString(list);
    DrawRings(list);
    for (const Lantern& lantern : run->lanterns) DrawLantern(lantern, list);
    DrawBeam(list);
}

void LanternView::DrawLantern(const Lantern& lantern, DrawList& list) const {
    constexpr float sinkSeconds = 0.9f, nearSeconds = 1.4f;
    if (lantern.state == Lantern::Lit) return DrawRisen(lantern, list);
    const float secondsLeft = lantern.time - clock, since = clock - lantern.stateSince;
    const bool isLit = lantern.state == Lantern::Held, isLost = lantern.state == Lantern::Lost;
    const float opacity = isLit ? 1 : unlitOpacity * (isLost ? 1 - since / sinkSeconds : 1);
    const float size = SizeOf(lantern);
    if (secondsLeft > LevelSettings::LanternSeconds() || opacity < 0.01f) return;
    // lanterns touch the string on time; long ones stay there, and missed ones sink below it
    const float above = !isLost ? std::max(0.0f, secondsLeft) : lantern.isLong() ? -since : secondsLeft;
    const vec3 place(lantern.x, stringHeight + halfHeight * size + LevelSettings::lanternSpeed * above, 0);
    const float flutter = isLit ? 1.08f + 0.05f * std::sin(float(stage->time) * 40) : 1;
    const float scale = size * flutter * GrowthAt(secondsLeft) * opacity; // fading lanterns shrink out of the way
    const float sway = 3 * std::sin(float(stage->time) * 1.7f + lantern.time);
    const Model& model = isLit ? lit : dim;
    list.Add({.mesh = model.mesh.get(),
              .material = model.surface.get(),
              .place = At(place, {0, 20 * lantern.time, sway}, vec3(scale)),
              .colour = lantern.isDark() ? Colour(0.26f, 0.12f, 0.2f, opacity) : Colour(1, 1, 1, opacity)});
    if (lantern.isLong() && !isLost) DrawChain(lantern, model, list);

    const float near = isLit ? 1 : glm::smoothstep(nearSeconds, 0.0f, secondsLeft),
                radius = (2.6f + 0.8f * near) * scale;
    if (lantern.isDark())
        return Glows::Ring(list, place, {1.5f * scale, 0, 0}, {0, 1.5f * scale, 0}, Colours::rose * opacity, 0);
    const auto item = ItemOn(lantern);
    const vec3 halo = isLit ? warm : item ? RoadItems::LightOf(*item) : cool;
    Glows::Disc(list, place, {radius, 0, 0}, {0, radius, 0}, halo * ((0.45f + 0.45f * near) * opacity), 0);
    if (lantern.isGreat() && lantern.moments > 0) {
        const float digitSize = lantern.moments < lantern.MomentsNeeded() ? 1.2f : 1.8f;
        const vec3 beside(lantern.x > 0 ? -2.8f : 2.8f, 0.5f, 0);
        items->Write(list, std::to_string(std::min(lantern.moments, lantern.MomentsNeeded())), place + beside,
                     digitSize);
    }
    if (lantern.state != Lantern::Falling) return;
    // marks where the lantern will touch the string
    Glows::Disc(list, {lantern.x, stringHeight, -0.1f}, {1.3f, 0, 0}, {0, 0.5f, 0}, Colours::white * (0.7f * near), 0);
    if (item)
        items->Draw(list, *item, place + vec3(0, 0, -1.1f), (item == Item::Star ? 0.75f : 1.2f) * scale,
                    50 * float(std::sin(stage->time * 2)));
}

/// Draws a lit lantern, which rises and then stays far away in the sky.
void LanternView::DrawRisen(const Lantern& lantern, DrawList& list) const {
    constexpr float paperSeconds = 3.4f; // seconds after which only its light is visible
    const float since = clock - lantern.stateSince, size = SizeOf(lantern);
    const auto random = [&](float seed) { return glm::fract(lantern.time * seed); };
    const float distance = 120 + 90 * random(7.31f), side = 2 * random(3.77f) - 1;
    const float x = (0.45f * side + 0.4f * std::pow(side, 5.0f)) * distance; // mostly near the middle of the screen
    const float height = 5 + std::tan(glm::radians(6 + 19 * random(5.13f))) * distance;
    const float ahead = 1 - std::exp(-since * since / 8), up = 1 - std::exp(-since * std::sqrt(since) / 6);
    const vec3 place = glm::mix(vec3(lantern.x, stringHeight + halfHeight * size, 0), vec3(x, height, distance),
                                vec3(ahead, up, ahead));
    const float scale = size * (1 + 0.35f * std::exp(-since / 0.08f));
    if (since < paperSeconds)
        list.Add({.mesh = lit.mesh.get(),
                  .material = lit.surface.get(),
                  .place = At(place, {0, 20 * lantern.time, 0}, vec3(scale))});
    const float glow = 0.5f + 0.4f * fever + 0.15f * std::sin(float(stage->time) * 1.3f + 40 * lantern.time);
    Glows::Disc(list, place, {3.4f * scale, 0, 0}, {0, 3.4f * scale, 0}, warm * glow, 0.1f);
    if (since > paperSeconds) Glows::Disc(list, place, {1, 0, 0}, {0, 1.4f, 0}, warm * (2 * glow), 0);
}

/// Draws a small lantern above a long one for each moment that can still score.
void LanternView::DrawChain(const Lantern& lantern, const Model& model, DrawList& list) const {
    constexpr float size = 0.46f;
    const float last = std::min(clock + LevelSettings::LanternSeconds(), lantern.end);
    for (float due = lantern.time + LanternRun::MomentSeconds(); due < last; due += LanternRun::MomentSeconds()) {
        if (due < clock) continue;
        const vec3 place(lantern.x, stringHeight + halfHeight + LevelSettings::lanternSpeed * (due - clock), 0.2f);
        list.Add({.mesh = model.mesh.get(),
                  .material = model.surface.get(),
                  .place = At(place, vec3(0), vec3(size * GrowthAt(due - clock)))});
    }
}

/// Draws the string. During a fever it burns down from both ends.
void LanternView::DrawString(DrawList& list) const {
    const vec2 beat = stage->pulse.At(Time::game);
    const vec3 colour = glm::mix(Colours::white, light, 0.4f) * (0.55f + 0.5f * (beat.x + beat.y));
    Glows::Bar(list, {0, stringHeight, 0.2f}, {0, 0.16f, 0}, {halfStringLength, 0, 0}, colour, 0);
    const float left = run->FeverLeft(clock);
    if (left <= 0) return;
    Glows::Bar(list, {0, stringHeight, 0.1f}, {0, 0.5f, 0}, {halfBurningLength * left, 0, 0}, Colours::goldOnRoad, 0);
    for (const float end : {-left, left})
        Glows::Disc(list, {halfBurningLength * end, stringHeight, 0}, vec3(1, 0, 0), {0, 1, 0}, Colours::gold, 0);
}

/// Draws rings that spread from a lantern when it is lit, and across the screen when a fever starts.
void LanternView::DrawRings(DrawList& list) const {
    const auto ring = [&](const Spark& spark, float delay, float seconds, float widest, vec3 shade) {
        const float t = (Since(spark) - delay) / seconds;
        if (t < 0 || t > 1) return;
        const float width = glm::mix(1.4f, widest, t);
        const float height =
            heightAboveFloor * (1 - std::exp(-width / heightAboveFloor)); // the ring never touches the floor
        Glows::Ring(list, spark.place, {width, 0, 0}, {0, height, 0}, shade * (1 - t), 0);
    };
    ring(lastHit, 0, 0.4f, 3.6f, Colours::goldOnRoad * 0.9f);
    if (isPrecise) ring(lastHit, 0.09f, 0.4f, 4.6f, Colours::goldOnRoad * 0.6f);
    for (const float delay : {0.0f, 0.12f, 0.24f}) ring(feverStart, delay, 0.9f, 17, Colours::gold);
}

void LanternView::DrawBeam(DrawList& list) const {
    if (run->score.lives < 1) return;
    const float hit = std::exp(-Since(lastHit) / 0.09f), width = run->Reach() - 0.5f, top = stringHeight + 5;
    const float safe = run->IsSafe(clock) ? 0.55f + 0.35f * std::sin(clock * 30) : 1;
    const vec3 middle(run->x, (lampHeight + top) / 2, 0.1f), up(0, (top - lampHeight) / 2, 0);
    Glows::Beam(list, middle, {3.4f * width, 0, 0}, up, light * (0.7f * safe), 0);
    Glows::Beam(list, middle, {1.2f * width, 0, 0}, up, light * (0.5f * safe), 0);
    Glows::Ring(list, {run->x, stringHeight, -0.2f}, vec3(width + 0.3f + 0.5f * hit, 0, 0), {0, 0.34f, 0}, light * safe,
                0);
}

/// Draws the floor. Some of its tiles light up on every other beat, and all of them swell when a lantern is lit.
void LanternView::DrawFloor(DrawList& list) const {
    constexpr float swell = 0.15f, calmSeconds = 0.4f, shade = 0.4f;
    const float flash = stage->pulse.Flash(Time::game);
    const float hit = glm::clamp(1 - Since(lastHit) / calmSeconds, 0.0f, 1.0f), size = 1 + swell * hit;
    if (std::max(flash, hit) <= 0.02f) return;
    for (int i = 0; i < tilesAcross * tilesAhead; ++i) {
        const int beat = stage->scenery->beatCount;
        const float bright = flash * BeatLight(NoteBuff::BeatFlash, beat, RandomDigit(i, beat)) + shade * hit;
        if (bright <= 0.02f) continue;
        const float x = 2.35f * float(i % tilesAcross - tilesAcross / 2), ahead = 2.35f * float(i / tilesAcross) - 2;
        list.Add({.mesh = tile.mesh.get(),
                  .material = tile.surface.get(),
                  .place = At({size * x, roadHeight + 0.02f, size * ahead}, vec3(0), vec3(size)),
                  .colour = {light.x, light.y, light.z, std::min(1.0f, bright)}});
    }
}
