#include "side/LanternWorld.h"

#include "core/Settings.h"
#include "engine/base/Job.h"
#include "engine/object/SceneObject.h"
#include "engine/render/Glows.h"
#include "engine/store/Files.h"
#include "engine/time/Time.h"
#include "level/LevelSettings.h"
#include "level/Road.h"
#include "world/SchemeDrawing.h"
#include "world/shapes/MeshBuilder.h"

#include <cmath>

REGISTER(LanternWorld)

namespace {

constexpr int riverOfLanterns = 2026;
constexpr float stringHeight = 4.3f, stringEnd = 6.9f;
constexpr float fadesIn = 0.25f;
constexpr float bodyHalf = 0.95f; ///< half a lantern's height
constexpr float smallOnes = 0.74f;
constexpr int across = 7, along = 6; ///< tiles of the floor
constexpr vec3 warm = Rgb(0xFFB066);

/// A paper lantern with ribs and two dark caps, brighter where its flame is.
MeshData Paper() {
    std::vector<vec2> profile;
    constexpr int ribs = 5, steps = 3;
    for (int i = 0; i <= ribs * steps; ++i) {
        const float share = float(i) / (ribs * steps), bend = 2 * share - 1;
        const float belly = 0.86f * std::pow(1 - std::pow(std::abs(bend), 3.2f), 0.5f);
        const float rib = i % steps == 0 ? 0.93f : 1;
        profile.push_back({std::max(0.42f, belly) * rib, 0.78f * bend});
    }
    MeshBuilder lantern;
    lantern.Add(Shape::Lathe(profile, 20), mat4(1), [](vec3 place, vec3 normal) {
        const float flame = std::exp(-2 * place.y * place.y), rib = length(vec2(place.x, place.z)) < 0.8f ? 0.86f : 1;
        return vec4(vec3(1, 0.86f + 0.14f * flame, 0.72f + 0.28f * flame) * (rib * (0.8f + 0.2f * -normal.z)),
                    0.55f + 0.45f * flame);
    });
    for (const float end : {-1.0f, 1.0f})
        lantern.Add(Shape::Drum(0.45f, 0.45f, 0.2f, 16), At({0, 0.84f * end, 0}), {vec3(0.2f, 0.14f, 0.26f), 0});
    return lantern.mesh;
}

/// One unit of a paper streamer, upwards.
MeshData Streamer() {
    MeshBuilder builder;
    builder.Add(Shape::Drum(0.26f, 0.26f, 1, 10), At({0, 0.5f, 0}), {1, 0.6f});
    return builder.mesh;
}

MeshData Tile() {
    MeshBuilder builder;
    builder.Add(Shape::Flat(Outlines::RoundedRectangle({2.1f, 2.1f}, 0.3f)), At(vec3(0), {-90, 0, 0}), {1, 1});
    return builder.mesh;
}

/// The same for the same tile and beat, from 0 to 9.
int DrawnFor(int tile, int beat) { return int(uint32_t(tile * 7919 + beat * 104729) * 2654435761u >> 16) % 10; }

} // namespace

void LanternWorld::Build() {
    const auto looks = WorldLooks::Parse(Files::Read(Files::Assets("worlds/worlds.json")).value());
    const WorldLook& look = looks.Of(riverOfLanterns);
    colours = &object().GetOrAdd<ColorController>();
    colours->Init(look);
    items = std::make_unique<RoadItems>(*colours);
    scenery = &SceneObject::New("scenery", &object())->Add<SceneryView>();
    scenery->Build(look, colours);
    lines = &SceneObject::New("beat lines", &object())->Add<BPMLineCreator>();
    figure = &SceneObject::New("figure", &object())->Add<LanternFigure>();
    figure->Build(colours);

    const auto make = [&](Drawn& drawn, const MeshData& shape, const Look& surface, int order) {
        drawn.mesh = std::make_unique<const Mesh>(shape);
        drawn.surface = colours->Surface(surface, order);
    };
    using enum ColorController::Order;
    make(dim, Paper(), {.base = Rgb(0x9A7FD0), .glow = Rgb(0x7A5CB8), .rim = 0.55f, .fog = 0, .neutralLight = true},
         Block);
    make(lit, Paper(), {.base = Rgb(0xFFC37A), .glow = Rgb(0xFFB85C), .rim = 0.3f, .fog = 0.3f, .neutralLight = true},
         Block);
    make(thread, Streamer(),
         {.base = Rgb(0x9A7FD0), .glow = Rgb(0x7A5CB8), .rim = 0.3f, .fog = 0, .neutralLight = true}, Block);
    make(litThread, Streamer(), {.base = warm, .glow = warm, .rim = 0.3f, .fog = 0, .neutralLight = true}, Block);
    make(tile, Tile(), {.base = Role::RoadEdge, .glow = Role::RoadEdge, .rim = 0, .alpha = 0.5f}, Line);

    camera = &SceneObject::New("camera", &object())->Add<Camera>();
    camera->clears = false;
    camera->far = looks.camera.far;
}

void LanternWorld::Begin(float BPM, float FirstBPM, std::vector<float> beats, const std::shared_ptr<const Clip>& clip) {
    pulse.SetTempo(beats.size() < 2 ? BPM : 60 * float(beats.size() - 1) / (beats.back() - beats.front()));
    lines->Build(colours, BPM, FirstBPM, std::move(beats));
    song = {};
    if (clip && !Settings::fewEffects)
        Job::Start<SongLight>(
            *this, [clip](JobSide&) { return SongLight(*clip); }, [this](SongLight heard) { song = std::move(heard); });
}

void LanternWorld::ShowAnswer(const LanternRun& of, const LanternRun::Answer& answer) {
    const Lantern& lantern = of.lanterns[size_t(answer.lantern)];
    if (answer.grade == ScoreGrade::None) return figure->Strike(FigurePose::Miss);
    struck = float(time);
    struckAt = {lantern.x, stringHeight, 0};
    const bool isLeft = lantern.x < 0;
    figure->Strike(lantern.isLong()  ? FigurePose::Hold
                   : lantern.isSmall ? FigurePose::Both
                   : isLeft          ? FigurePose::Left
                                     : FigurePose::Right);
    if (lantern.carries != NoteType::Normal) pulse.Accent(Time::game);
}

void LanternWorld::Show(const LanternRun& shown, const Beam& beam, float now) {
    PassTime(now);
    run = &shown;
    light = beam.light;
    figure->light = light;
    figure->object().position = {shown.x, roadHeight, 0};
    lines->Show(pulse, now, -Road::PlayBoltTime * now, shown.lanterns.empty() ? 0 : shown.lanterns.back().end);

    auto heard = song.At(now);
    if (shown.IsFestive(now)) heard.held = 1;
    colours->Hear(heard);
    scenery->heard = heard;
    scenery->time = time;
    scenery->swelling = pulse.At(Time::game);

    constexpr float behind = 19.4f, above = 6.3f, tilt = -2, goesAlong = 0.07f, follows = 3;
    lean += (shown.x * goesAlong - lean) * std::min(1.0f, follows * Time::delta);
    camera->object().position = {lean, above, -behind};
    camera->object().SetEuler({tilt, 0, 0});
}

void LanternWorld::PassTime(float now) {
    const float before = std::exchange(clock, now);
    if (now != before || now <= 0) time += Time::delta;
    if (now <= before || lines->CountAt(now) <= std::max(0, lines->CountAt(before))) return;
    pulse.BeatLine(Time::game);
    ++scenery->beat;
}

void LanternWorld::Append(DrawList& list, const View&) {
    if (!run) return;
    DrawFloor(list);
    DrawString(list);
    for (const Lantern& lantern : run->lanterns) DrawLantern(lantern, list);
    DrawBeam(list);
    Seen();
}

void LanternWorld::DrawLantern(const Lantern& lantern, DrawList& list) const {
    constexpr float risesFor = 2.6f, sinksFor = 0.9f;
    const float coming = lantern.time - clock, since = clock - lantern.answered;
    const float size = lantern.isSmall ? smallOnes : 1;
    vec3 place(lantern.x, stringHeight + LevelSettings::EnemySpeed * coming, 0);
    const float sway = 3 * std::sin(float(time) * 1.7f + lantern.time);
    float shown = 1, grown = size;
    bool isLit = false;
    switch (lantern.state) {
    case Lantern::Falling:
        if (coming > LevelSettings::EnemyMoveTime()) return;
        grown *= glm::smoothstep(0.0f, fadesIn, LevelSettings::EnemyMoveTime() - coming);
        break;
    case Lantern::Held:
        place.y = stringHeight;
        grown *= 1.08f + 0.05f * std::sin(float(time) * 40);
        isLit = true;
        break;
    case Lantern::Lit: {
        if (since > risesFor) return;
        isLit = true;
        const float side = lantern.x < 0 ? -1 : 1;
        place = vec3(lantern.x, stringHeight, 0) +
                vec3(side * 1.2f * since * since, 1.2f * since + 2.4f * since * since, 16 * since * since);
        grown *= 1 + 0.35f * std::exp(-since / 0.08f);
        shown = glm::smoothstep(risesFor, 0.7f * risesFor, since);
        break;
    }
    case Lantern::Lost:
        if (since > sinksFor) return;
        shown = 1 - since / sinksFor;
        break;
    }
    const Drawn& drawn = isLit ? lit : dim;
    list.Add({.mesh = drawn.mesh.get(),
              .material = drawn.surface.get(),
              .place = At(place, {0, 20 * lantern.time, sway}, vec3(grown)),
              .colour = {1, 1, 1, shown}});
    if (lantern.isLong()) DrawThread(lantern, place, isLit, list);
    if (isLit) Glows::Disc(list, place, {2.6f * grown, 0, 0}, {0, 2.6f * grown, 0}, warm * (0.5f * shown), 0.3f);
    if (lantern.carries == NoteType::Normal || lantern.state > Lantern::Held) return;
    const Item item = lantern.carries == NoteType::Star ? Item::Star : Item::Diamond;
    items->Draw(list, item, place + vec3(0, 0, -1.1f), 1.25f * grown, 60 * float(std::sin(time * 2)));
    Glows::Disc(list, place, {2.2f * grown, 0, 0}, {0, 2.2f * grown, 0}, RoadItems::LightOf(item) * 0.55f, 0);
}

/// What is left of a long lantern hangs above it.
void LanternWorld::DrawThread(const Lantern& lantern, vec3 place, bool isLit, DrawList& list) const {
    const float top = std::min(lantern.end - clock, LevelSettings::EnemyMoveTime()) * LevelSettings::EnemySpeed;
    const float length = stringHeight + top - place.y - bodyHalf;
    if (length <= 0 || lantern.state == Lantern::Lit) return;
    const Drawn& drawn = isLit ? litThread : thread;
    list.Add({.mesh = drawn.mesh.get(),
              .material = drawn.surface.get(),
              .place = At(place + vec3(0, bodyHalf, 0), vec3(0), {1, length, 1})});
}

/// It flares up where a lantern is lit.
void LanternWorld::DrawString(DrawList& list) const {
    const vec2 beat = pulse.At(Time::game);
    const vec3 colour = glm::mix(Colours::white, light, 0.4f) * (0.55f + 0.5f * (beat.x + beat.y));
    Glows::Bar(list, {0, stringHeight, 0.2f}, {0, 0.16f, 0}, {stringEnd, 0, 0}, colour, 0);
    const float since = float(time) - struck;
    if (since > 0.4f) return;
    const float share = since / 0.4f, radius = 1.4f + 2.2f * share;
    Glows::Ring(list, struckAt, {radius, 0, 0}, {0, radius, 0}, Colours::goldOnRoad * (0.9f * (1 - share)), 0);
}

void LanternWorld::DrawBeam(DrawList& list) const {
    const float width = run->Reach() - 0.5f;
    const float foot = roadHeight + LanternFigure::lampHeight, top = stringHeight + 5;
    const float safe = run->IsSafe(clock) ? 0.55f + 0.35f * std::sin(clock * 30) : 1;
    const vec3 middle(run->x, (foot + top) / 2, 0.1f);
    Glows::Beam(list, middle, {2 * width, 0, 0}, {0, (top - foot) / 2, 0}, light * (0.75f * safe), 0);
    Glows::Beam(list, middle, {0.8f * width, 0, 0}, {0, (top - foot) / 2, 0}, light * (0.5f * safe), 0);
    Glows::Ring(list, {run->x, stringHeight, -0.2f}, {width + 0.3f, 0, 0}, {0, 0.34f, 0}, light * safe, 0);
}

/// Tiles light up on every other beat, some of them.
void LanternWorld::DrawFloor(DrawList& list) const {
    const float flash = pulse.Flash(Time::game);
    if (flash <= 0.02f) return;
    for (int i = 0; i < across * along; ++i) {
        const float bright = BeatLight(NoteBuff::BeatFlash, scenery->beat, DrawnFor(i, scenery->beat));
        if (bright <= 0) continue;
        const vec3 place(2.35f * float(i % across - across / 2), roadHeight + 0.02f, 2.35f * float(i / across) - 2);
        list.Add({.mesh = tile.mesh.get(),
                  .material = tile.surface.get(),
                  .place = At(place),
                  .colour = {1, 1, 1, flash * bright}});
    }
}
