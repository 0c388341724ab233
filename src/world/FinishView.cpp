/*
 * Draws the celebration at the end of a song, with an arch, fountains and rockets, and also
 * separate volleys of rockets. `Build` fills the table of rockets that both uses share.
 * `Celebrate` and `FireRockets` only store a start time, and `Append` works out every spark from
 * the time since then, so no particles are kept between frames. `Clear` puts both times far into
 * the past, which ends whatever is still burning.
 */
#include "world/FinishView.h"

#include "engine/base/Ease.h"
#include "engine/base/Random.h"
#include "engine/object/Register.h"
#include "engine/render/Glows.h"
#include "engine/time/Time.h"
#include "world/SchemeDrawing.h"
#include "world/shapes/RoadLines.h"
#include "world/shapes/Scenery.h"

REGISTER(FinishView)

namespace {

constexpr float archRadius = RoadLines::halfWidth + 1.2f;
constexpr int lampCount = 11, pieceCount = 3 * lampCount, sparkCount = 30, fountainSparks = 12;
constexpr float secondsBetweenRockets = 0.13f, riseSeconds = 0.2f;
constexpr float maxArchDistance = 190;                  ///< units ahead of the camera
constexpr size_t distantRockets = 8, usualRockets = 13; ///< `usualRockets` includes the distant ones

/// Where rockets burst and how large they get, in units. Each vector is a minimum and a maximum.
struct Range {
    vec2 sideways, above, ahead, size;
};
constexpr Range distant{{6, 30}, {20, 35}, {85, 115}, {11, 18}}, nearby{{9, 17}, {12, 21}, {42, 58}, {8, 12}};

/// Returns the direction of a spark. The sparks spread evenly over a sphere.
vec3 Direction(int spark) {
    // Equal steps in height cover equal areas of a sphere. Half a step keeps the sparks off the
    // poles, so the heights run from 0.967 to -0.967. Each spark is turned 2.4 radians further
    // than the last, so they don't line up.
    const float height = 1 - 2 * (float(spark) + 0.5f) / sparkCount, around = 2.399963f * float(spark);
    const float width = std::sqrt(1 - height * height);
    return {width * std::cos(around), height, width * std::sin(around)};
}

} // namespace

void FinishView::Build(const Ref<ColourSchemes>& levelColours, vec2 lifetimes) {
    colours = levelColours;
    // The fixed seed gives the same rockets every time. Another call of `between` in the loop
    // would change all the values drawn after it.
    RandomSource random(12);
    const auto between = [&](vec2 ends) { return random.Between(ends.x, ends.y); };
    const vec3 shades[] = {Colours::gold, Colours::roundPoint, Colours::rose, Colours::diamond};
    for (size_t i = 0; i < rockets.size(); ++i) {
        const float side = i % 2 ? 1.0f : -1.0f;
        const Range& sky = i < distantRockets ? distant : nearby;
        // A rocket bursts `riseSeconds` after its delay. The first delay is -0.2 s, so that rocket
        // has already risen at the start. Distant ones follow every 0.13 s, near ones about every
        // 0.31 s.
        rockets[i] = {.place = {side * between(sky.sideways), between(sky.above), between(sky.ahead)},
                      .colour = shades[i % std::size(shades)],
                      // The first distant rocket bursts at once. Near ones look larger, so the screen would flicker if
                      // they followed each other as quickly.
                      .delaySeconds = i < distantRockets ? secondsBetweenRockets * float(i) - riseSeconds
                                                         : 2.4f * secondsBetweenRockets * float(i - distantRockets),
                      .burnSeconds = between(lifetimes),
                      .size = between(sky.size)};
    }
}

void FinishView::Celebrate(bool isFullCombo) {
    startedAt = Time::game;
    hasFullCombo = isFullCombo;
}

void FinishView::FireRockets(int count) {
    firedAt = Time::game;
    // Volleys use only the distant rockets, which come first in the table. `count` must not be
    // negative, because `Append` converts it to `size_t`.
    firedCount = std::min(count, int(distantRockets));
}

void FinishView::Clear() {
    startedAt = firedAt = -1000;
    archZ = {};
}

void FinishView::Append(DrawList& list, const View& view) {
    if (archZ && *archZ > view.eye.z && *archZ < view.eye.z + maxArchDistance) DrawArch(list);
    const auto time = float(Time::game - startedAt), since = float(Time::game - firedAt);
    if (hasFullCombo) DrawFountains(time, view.eye.z, list);
    // Without a full combo the last rockets of the table are left out: 13 fly, 8 distant and 5
    // near.
    for (const Rocket& rocket : std::span(rockets).first(hasFullCombo ? rockets.size() : usualRockets))
        DrawRocket(rocket, view.eye, time - rocket.delaySeconds, true, list);
    for (const Rocket& rocket : std::span(rockets).first(size_t(firedCount)))
        DrawRocket(rocket, view.eye, since - rocket.delaySeconds, false, list);
}

void FinishView::DrawArch(DrawList& list) const {
    const vec3 foot(0, roadHeight, *archZ), light = glm::mix(colours->scheme[Role::RoadEdge], Colours::gold, 0.5f);
    // Falls from 1 to 0 in the half second after `Celebrate`, so the arch lights up briefly.
    const float flare = std::max(0.0f, 1 - float(Time::game - startedAt) / 0.5f);
    Glows::Strip(list, pieceCount, [&](int piece, float side) {
        const float angle = glm::pi<float>() * float(piece) / pieceCount, radius = archRadius + 0.55f * side;
        return std::pair(foot + radius * vec3(std::cos(angle), std::sin(angle), 0), light * (0.6f + 0.4f * flare));
    });
    SchemeDrawing::AddOnRoad(list, foot, {1.6f * RoadLines::halfWidth, 4 + 8 * flare}, light * (0.35f + 0.4f * flare));
    for (int i = 0; i < lampCount; ++i) {
        // Half a step puts each lamp in the middle of its three pieces of the arch: lamp 0 is at
        // 0.5 / 11 of the half circle, which is 1.5 / 33.
        const float angle = glm::pi<float>() * (float(i) + 0.5f) / lampCount;
        // The small step towards the camera puts the lamps in front of the arch.
        const vec3 place = foot + archRadius * vec3(std::cos(angle), std::sin(angle), 0) - vec3(0, 0, 0.1f);
        // The remainder keeps the time small enough for an exact float. Each lamp swings between
        // half and full brightness, 2.1 radians apart from its neighbour.
        const float own = 0.75f + 0.25f * std::sin(5 * float(std::fmod(Time::game, 720.0)) + 2.1f * float(i));
        Glows::Disc(list, place, {1.3f, 0, 0}, {0, 1.3f, 0}, light * (0.55f * own));
        Glows::Disc(list, place, {0.34f, 0, 0}, {0, 0.34f, 0}, Colours::white * own);
    }
}

/// Draws fountains on both edges of the road. They rise pair by pair and sink again.
void FinishView::DrawFountains(float time, float cameraZ, DrawList& list) const {
    constexpr int pairs = 7;
    constexpr float secondsBetweenPairs = 0.12f, seconds = 2.2f, spacing = 12, height = 11, nearest = 22;
    for (int i = 0; i < pairs; ++i) {
        // Each pair starts 0.12 s after the one before, so the seventh runs from 0.72 s to 2.92 s.
        const float share = (time - secondsBetweenPairs * float(i)) / seconds;
        if (share <= 0 || share >= 1) continue;
        // The power moves the peak forward to a share of about 0.31, so a fountain shoots up
        // quickly and sinks slowly.
        const float up = height * std::sin(glm::pi<float>() * std::pow(share, 0.6f));
        const vec3 light = (i % 2 ? Colours::gold : Colours::goldOnRoad) * (0.9f * (1 - share * share));
        for (const float side : {-RoadLines::halfWidth, RoadLines::halfWidth}) {
            // Placed relative to the camera, from 22 to 94 units ahead, so the fountains travel
            // with it.
            const vec3 foot(side, roadHeight, cameraZ + nearest + spacing * float(i));
            Glows::Beam(list, foot + vec3(0, up / 2, 0), {0.22f * up, 0, 0}, {0, up / 2, 0}, light);
            SchemeDrawing::AddOnRoad(list, foot, {9, 5}, light * 0.3f);
            for (int spark = 0; spark < fountainSparks; ++spark) {
                // Each spark lives about 0.7 s and then starts again. The offset per spark spreads
                // their ages, so they don't move as a group.
                const float life = glm::fract(1.4f * time + 0.381966f * float(spark)), sideways = Direction(spark).x;
                // A spark starts halfway up, reaches about the full height a little before the
                // middle of its life, and ends at 0.3 of it.
                const vec3 place =
                    foot + vec3(2.6f * sideways * life, up * (0.5f + 2.2f * life - 2.4f * life * life), 0);
                const float size = 0.34f * (1 - life);
                Glows::Disc(list, place, {size, 0, 0}, {0, size, 0}, glm::mix(Colours::white, light, life));
            }
        }
    }
}

/// `isMirrored` adds a reflection on the road. Only the empty road at the end of a song has one.
void FinishView::DrawRocket(const Rocket& rocket, vec3 eye, float time, bool isMirrored, DrawList& list) const {
    if (time < 0 || time > riseSeconds + rocket.burnSeconds) return;
    // Follows the eye sideways and forwards but not in height, so a rocket stays equally far ahead
    // while the camera moves.
    const vec3 middle = vec3(eye.x, 0, eye.z) + rocket.place;
    const auto mirror = [&](vec3 place, float radius, vec3 colour) {
        // Finds where the line from the eye to the mirror image of `place` crosses the road. With
        // the eye 6 units above the road and the spark 18, that is 6 / 24 = 0.25 of the way.
        const float scale = (eye.y - roadHeight) / (eye.y + place.y - 2 * roadHeight);
        const vec3 seen(glm::mix(eye.x, place.x, scale), roadHeight + 0.07f, glm::mix(eye.z, place.z, scale));
        // A reflection beyond the edges of the road is left out.
        if (isMirrored && std::abs(seen.x) < RoadLines::halfWidth)
            Glows::Disc(list, seen, {radius * scale, 0, 0}, {0, 0, 3 * radius * scale}, colour);
    };
    const auto dot = [&](vec3 place, float radius, vec3 colour) {
        Glows::Disc(list, place, {radius, 0, 0}, {0, radius, 0}, colour, 0);
    };
    if (time < riseSeconds) {
        const float up = Ease::At(Ease::OutQuad, time / riseSeconds);
        return Glows::Bar(list, middle * vec3(1, up, 1) - vec3(0, 2, 0), {0.35f, 0, 0}, {0, 2, 0}, rocket.colour * 0.7f,
                          0);
    }
    const float share = (time - riseSeconds) / rocket.burnSeconds, fade = 1 - share * share;
    // A rocket 50 units ahead flashes with 0.25, one at 100 or more with the full 0.5.
    const float flash = std::min(0.5f, rocket.place.z / 200); // a near flash is dimmer, since it fills the screen
    dot(middle, rocket.size * 1.3f, rocket.colour * (flash * std::max(0.0f, 1 - 3 * share)));
    mirror(middle, rocket.size, rocket.colour * (0.3f * fade));
    // The image in the water lies as far below its surface as the burst is above it. Unlike the
    // one on the road, it is drawn for volleys too.
    const vec3 image(middle.x, 2 * waterHeight - middle.y, middle.z);
    Glows::Disc(list, image, {rocket.size, 0, 0}, {0, 2 * rocket.size, 0}, rocket.colour * (0.45f * fade), 0);
    for (int i = 0; i < sparkCount; ++i) {
        const vec3 out = Direction(i) * (rocket.size * Ease::At(Ease::OutCubic, share));
        // The sparks slow down as they spread, and sink faster and faster, by 4 units in the end.
        const vec3 place = middle + out - vec3(0, 4 * share * share, 0);
        dot(place, 0.75f * fade, rocket.colour * fade);
        mirror(place, 1.1f * fade, rocket.colour * (0.6f * fade));
        dot(place, 0.3f * fade, Colours::white * fade);
    }
}
