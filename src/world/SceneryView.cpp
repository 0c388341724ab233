/*
 * Turns the look of a world into surfaces and repeated pieces once, in Build, and adds those in
 * view to a draw list on each call of Append. Build has to come first, because Append relies on
 * the colours, the edges and the ground it creates. Each piece is drawn at its spots: DrawSpot
 * works out where a spot is now, moves it, and then adds its mesh, its reflection and its glows.
 * The public fields for time, pulse, beat and song light are only read here, so their owner has to
 * update them before Append.
 */
#include "world/SceneryView.h"

#include "core/Settings.h"
#include "core/Tutorial.h"
#include "engine/render/Glows.h"
#include "engine/render/Outdoors.h"
#include "world/BeatPulse.h"
#include "world/SceneryMotion.h"
#include "world/SchemeDrawing.h"
#include "world/Worlds.h"
#include "world/shapes/MeshBuilder.h"
#include "world/shapes/RoadLamps.h"
#include "world/shapes/RoadLines.h"

#include <cmath>

namespace {

constexpr float repeatUnitsBehind = 20; ///< units behind the camera, where near pieces jump ahead again
constexpr float edgeLength = 260;       ///< units ahead of the camera, where the road's edges end
/// Units ahead of the camera. With few effects, small pieces appear at `hiddenAt` and grow until `fullSizeAt`.
constexpr float fullSizeAt = 90, hiddenAt = 125;

// Also sets how far a lamp jumps, which is this number times the spacing. A lamp that is passed
// thus lands one spacing beyond the furthest one.
constexpr int lampsPerSide = 9;

/// Returns the lamps on both sides of the road.
Piece Lamps(const RoadLamp& lamp) {
    Piece piece{.name = "lamps",
                .mesh = lamp.mesh,
                .look = lamp.look,
                .spots = {},
                .glows = {Glow::Upright({0, lamp.lightHeight, 0}, vec2(lamp.haloRadius), lamp.light, lamp.strength),
                          Glow::Lying({0, 0.05f, -1}, {0.7f, 2.6f}, lamp.light, 0.32f)},
                .response = {.beat = 0.4f},
                .reflection = lamp.reflection};
    // Spots come in pairs: 0 and 1 stand on both sides at z = 0, 2 and 3 one spacing further on.
    for (int i = 0; i < lampsPerSide; ++i)
        for (const float side : {-RoadLamp::fromMiddle, RoadLamp::fromMiddle})
            piece.spots.push_back({{side, waterHeight, float(i) * RoadLamp::spacing}});
    return piece;
}

// Negating the y of all four columns flips the piece at y = 0, and the shift then moves the mirror
// plane to the water. A point 3 above the water ends up 3 below it.
mat4 MirroredInWater(mat4 place) {
    for (int i = 0; i < 4; ++i) place[i].y = -place[i].y;
    place[3].y += 2 * waterHeight;
    return place;
}

} // namespace

void SceneryView::Build(const WorldLook& look, const Ref<ColourSchemes>& levelColours) {
    // Has to be set before the edges and the pieces, which get their materials from it.
    colours = levelColours;
    lightPathColour = look.lightPathColour;
    auto& around = Surroundings::Now();
    around.fogNear = look.fog.x;
    around.fogFar = look.fog.y;
    around.mist = look.fog.z;
    around.mistHeight = look.fog.w;
    // The road's strip must be added last, because Append and FadeRoad take `ground.back()` for
    // the road.
    AddGround(Outdoors::Sky(), "sky", ColourSchemes::Sky, look);
    AddGround(Outdoors::Water(look.lightPath.x), "water", ColourSchemes::Water, look);
    AddGround(Outdoors::Strip(2 * RoadLines::halfWidth, roadHeight), "strip", ColourSchemes::Road, look);
    edges.reset(
        new Surface{Mesh(RoadLines::Edges(edgeLength)), colours->Surface(RoadLines::LookOf(), ColourSchemes::Edge)});

    const World& world = Worlds::Named(look.name);
    // Relies on AddPiece keeping the lamps, since `pieces.back()` is marked as the lamp right
    // after. With few effects, it drops pieces that are see-through or extra.
    AddPiece(Lamps(world.lamp()), ColourSchemes::Near, lampsPerSide * RoadLamp::spacing);
    pieces.back().isLamp = true;
    Scenery scenery = world.Build();
    // A period of 0 makes far pieces move along with the camera, unless a piece brings its own
    // period.
    for (Piece& piece : scenery.far) AddPiece(std::move(piece), ColourSchemes::Far, 0);
    for (Piece& piece : scenery.near) AddPiece(std::move(piece), ColourSchemes::Near, Scenery::period);
}

void SceneryView::AddGround(const MeshData& mesh, const char* shader, ColourSchemes::Order order,
                            const WorldLook& look) {
    auto material = std::make_shared<Material>(shader);
    material->order = order;
    material->isTwoSided = true;
    material->hides = order == ColourSchemes::Road; // the water mustn't hide the sun, or the reflections drawn below it
    material->Set("mirroring", look.mirroring);
    material->Set("path", look.lightPath);
    if (order == ColourSchemes::Water) material->Set("ripple", Outdoors::Ripple());
    material->Set("rippling", Settings::hasFewEffects ? 0 : look.ripple);
    ground.emplace_back(new Surface{Mesh(mesh), material});
}

void SceneryView::AddPiece(Piece piece, ColourSchemes::Order order, float period) {
    // See-through pieces ignore `order` and are drawn with the clouds.
    const bool isClear = piece.look.alpha < 1;
    if (Settings::hasFewEffects && (isClear || piece.isExtra)) return; // too much for weak devices
    Shown shown;
    shown.surface = colours->Surface(piece.look, isClear ? ColourSchemes::Cloud : order);
    shown.period = piece.period > 0 ? piece.period : period;
    // The reflection is the same look with the piece's reflection strength as its alpha, drawn
    // with the same mesh.
    if (piece.reflection > 0 && !Settings::hasFewEffects) {
        Look reflection = piece.look;
        reflection.alpha = piece.reflection;
        shown.reflection = colours->Surface(reflection, ColourSchemes::Mirror);
        shown.reflection->hides = true;
    }
    constexpr size_t maxGlows = 12;
    // Keeps the glows with even indices, so 20 become 10. The counter is captured by reference, so
    // it stays right even if the algorithm copies the predicate.
    if (Settings::hasFewEffects && piece.glows.size() > maxGlows) { // every other glow is enough
        size_t place = 0;
        std::erase_if(piece.glows, [&](const Glow&) { return place++ % 2 == 1; });
    }
    // The centre is the average of all places and has to be complete before the next loop measures
    // distances from it.
    for (const Glow& glow : piece.glows) shown.glowCentre += glow.place / float(piece.glows.size());
    // Length of `right` plus length of `up` is never less than the distance to a glow's corner. A
    // glow 3 units from the centre with arms of 1 and 2 needs a reach of 6.
    for (const Glow& glow : piece.glows)
        shown.glowReach =
            std::max(shown.glowReach, distance(glow.place, shown.glowCentre) + length(glow.right) + length(glow.up));
    if (!piece.mesh.triangles.empty()) shown.mesh = std::make_shared<const Mesh>(std::exchange(piece.mesh, {}));
    constexpr float maxSmallLength = 30;
    // Tests the parameter and not `shown.period`, so a far piece never counts as small, even with
    // a period of its own. It needs `shown.mesh`, which is nullptr for pieces made of glows alone.
    shown.isSmall =
        period >= Scenery::period && (!shown.mesh || shown.mesh->high.z - shown.mesh->low.z < maxSmallLength);
    shown.piece = std::move(piece);
    pieces.push_back(std::move(shown));
}

void SceneryView::Append(DrawList& list, const View& view) {
    const bool onlyRoad = ownPicture && ownPicture->isShown();
    FadeRoad(onlyRoad);
    for (const auto& surface : ground) {
        if (onlyRoad && surface != ground.back()) continue;
        surface->material->Set("pathColour", lightPathColour.In(colours->scheme));
        // After 125 seconds the offset is -0.008 * 125 = -1 and starts again at 0, which doesn't
        // show in a pattern that repeats every unit. Wrapping the double first keeps the float
        // precise in long runs.
        surface->material->Set("flow", vec3(0, -0.008f * float(std::fmod(time, 125.0)), 0));
        list.Add({.mesh = &surface->mesh, .material = surface->material.get()});
    }
    // The edges stay visible around the player's own image, while the pieces below are left out.
    DrawEdges(list, view);
    if (onlyRoad) return;
    const bool isCalm = isHard || Tutorial::IsUnfinished();
    for (const Shown& shown : pieces) {
        if (isCalm && shown.piece.isDistracting) continue;
        for (size_t i = 0; i < shown.piece.spots.size(); ++i) DrawSpot(shown, i, list, view);
    }
}

/// Fades the far end of the road into the player's own image instead of the water.
void SceneryView::FadeRoad(bool isFading) {
    // Sets blend, order and fade in both cases, so the road becomes solid again as soon as the
    // image is gone.
    Material& road = *ground.back()->material;
    road.blend = isFading ? Material::Over : Material::Solid;
    road.order = isFading ? ColourSchemes::Water : ColourSchemes::Road; // drawn after the image
    road.Set("fade", isFading);
}

void SceneryView::DrawSpot(const Shown& shown, size_t index, DrawList& list, const View& view) const {
    const Piece& piece = shown.piece;
    const Spot& spot = piece.spots[index];
    vec3 at = spot.place;
    // Moves the spot ahead by whole periods until it is at most 20 units behind the camera. With a
    // period of 100, a spot at 30 and the camera at 170, ceil(120 / 100) = 2 puts it at 230. The
    // lower limit of 0 keeps spots from moving back.
    if (shown.period > 0)
        at.z +=
            shown.period * std::max(0.0f, std::ceil((view.eye.z - repeatUnitsBehind - spot.place.z) / shown.period));
    else
        at += vec3(view.eye.x, 0, view.eye.z);
    auto motion = piece.motion == MotionKind::ShowTones
                      ? SceneryMotion::ShowTones(index, songLight)
                      : SceneryMotion::NearBall(piece.motion, index, at - view.eye, time);
    // Full size up to 90 units ahead, half at 107.5 and nothing from 125 on, where the return
    // below also skips the glows.
    if (shown.isSmall && Settings::hasFewEffects)
        motion.size *= 1 - glm::smoothstep(fullSizeAt, hiddenAt, at.z - view.eye.z);
    if (motion.size <= 0) return;
    at += motion.shift;
    const mat4 place = At(at, spot.turn + motion.turn,
                          spot.size * motion.size * vec3(1, motion.wings, 1) * BeatPulse::Size(piece.pulse, pulse));

    if (shown.mesh) {
        const Mesh& mesh = *shown.mesh;
        if (view.Shows(place, mesh.low, mesh.high))
            list.Add({.mesh = &mesh, .material = shown.surface.get(), .place = place});
        // Tested separately, because a reflection can be in view while the piece itself is not.
        if (const mat4 reflection = MirroredInWater(place);
            shown.reflection && view.Shows(reflection, mesh.low, mesh.high))
            list.Add({.mesh = &mesh, .material = shown.reflection.get(), .place = reflection});
    }
    if (piece.glows.empty() ||
        !view.Shows(vec3(place * vec4(shown.glowCentre, 1)), shown.glowReach * std::max(spot.size.x, spot.size.y)))
        return;
    const float gold = shown.isLamp ? GoldAt(at.z - view.eye.z) : 0;
    // Only lamps react to combos and lost light: full gold makes them 1.6 times as bright, and a
    // lost light of 1 turns them off.
    const float light = motion.light *
                        (1 + piece.response.beat * songLight.beat + piece.response.held * songLight.held) *
                        (shown.isLamp ? (1 + 0.6f * gold) * (1 - colours->lostLight) : 1);
    for (size_t i = 0; i < piece.glows.size(); ++i) {
        const float share = float(i) / float(piece.glows.size());
        float own = 1;
        if (piece.motion == MotionKind::Blink) // each lamp has two glows: its halo and its core
            own = SceneryMotion::Blink(i / 2, piece.glows.size() / 2, beatCount);
        // Spreads the glows over the pitches, the first one taking the lowest. A tone of 0.4
        // leaves the light as it is; with a response of 2, a tone of 0.9 doubles it. This replaces
        // the value from blinking.
        if (piece.response.tone > 0) own = std::max(0.0f, 1 + piece.response.tone * (songLight.ToneAt(share) - 0.4f));
        // A copy, so that the piece keeps its own colour for when the gold fades.
        Glow glow = piece.glows[i];
        if (gold > 0) glow.colour = Mix(glow.colour, Colours::gold, gold);
        SchemeDrawing::Add(list, glow, colours->scheme, place, light * own);
    }
}

float SceneryView::GoldAt(float ahead) const {
    constexpr float nearest = 24, fadeLength = 16;
    // Gold spreads from the camera with the square of the combo's gold. At 0.5 it reaches 24 + 260
    // / 4 = 89 units and is full up to 73; at 1 it fills the whole length of the edges.
    const float gold = colours->comboGold, reach = gold > 0.02f ? nearest + edgeLength * gold * gold : 0;
    return glm::clamp((reach - ahead) / fadeLength, 0.0f, 1.0f);
}

/// Draws both edges of the road: a bright line, a soft light on the ground and a low wall of light that jumps with the
/// beat. When the colours change, a light runs along each edge to the horizon.
void SceneryView::DrawEdges(DrawList& list, const View& view) const {
    constexpr float pieceLength = 20;
    // Lost light takes up to 70 percent of the brightness, but an alarm cancels that, so the
    // warning colour is shown at full strength.
    const vec3 edge =
        glm::mix(colours->scheme[Role::RoadEdge], Colours::rose, alarm) * (1 - 0.7f * colours->lostLight * (1 - alarm));
    edges->material->Set("colour", edge);
    edges->material->Set("glow", edge * 0.86f);
    list.Add(
        {.mesh = &edges->mesh, .material = edges->material.get(), .place = At({0, roadHeight + 0.05f, view.eye.z})});

    // Half the wall's height. The wall's middle is raised by the same amount, so it grows upwards
    // while its foot stays on the road.
    const float height = 0.55f * (1 + 1.28f * pulse.x + 0.48f * pulse.y);
    const float runnerProgress = colours->secondsSinceChange() / 1.2f;
    for (const float side : {-RoadLines::halfWidth, RoadLines::halfWidth}) {
        // Thirteen pieces of 20 units cover the 260 units ahead. Short pieces let the gold and the
        // fading differ along the edge.
        for (float z = view.eye.z + pieceLength / 2; z < view.eye.z + edgeLength; z += pieceLength) {
            const vec3 ahead(0, 0, pieceLength / 2);
            const float away = z - view.eye.z, lost = glm::smoothstep(0.6f * edgeLength, edgeLength, away);
            const vec3 light =
                glm::mix(edge, Colours::goldOnRoad * 1.5f, GoldAt(away)) * ((1 + songLight.beat) * (1 - lost));
            Glows::Bar(list, {side, roadHeight + 0.04f, z}, {1.3f, 0, 0}, ahead, light * 0.17f);
            Glows::Wall(list, {side, roadHeight + height, z}, ahead, {0, height, 0}, light * 0.38f);
        }
        if (runnerProgress >= 1) continue;
        // Squaring the progress makes the runner speed up: after 0.6 seconds it is 72.5 units
        // ahead, after 1.2 seconds 260, where the edges end.
        const vec3 runner(side, roadHeight + 0.1f, view.eye.z + 10 + 250 * runnerProgress * runnerProgress);
        Glows::Disc(list, runner, {3, 0, 0}, {0, 0, 26}, edge * 0.9f);
        Glows::Disc(list, runner, {1.6f, 0, 0}, {0, 0, 7}, edge);
    }
}
