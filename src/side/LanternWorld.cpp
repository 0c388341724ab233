#include "side/LanternWorld.h"

#include "core/Messages.h"
#include "engine/object/SceneObject.h"
#include "engine/render/Glows.h"
#include "engine/time/Time.h"
#include "level/LevelSettings.h"
#include "level/Road.h"
#include "world/SchemeDrawing.h"
#include "world/shapes/MeshBuilder.h"

#include <cmath>

REGISTER(LanternWorld)

namespace {

constexpr int riverOfLanterns = 2026;
constexpr float stringHeight = 4.0f, stringEnd = 6.9f;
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
    lantern.Add(Shape::Lathe(profile, 20), mat4(1), [](vec3 place, vec3) {
        const float flame = std::exp(-2.2f * place.y * place.y);
        const float rib = length(vec2(place.x, place.z)) < 0.8f ? 0.9f : 1;
        return vec4(glm::mix(vec3(1, 0.6f, 0.42f), vec3(1.12f, 1.08f, 1), flame) * rib, 1);
    });
    for (const float end : {-1.0f, 1.0f})
        lantern.Add(Shape::Drum(0.45f, 0.45f, 0.2f, 16), At({0, 0.84f * end, 0}), {vec3(0.2f, 0.14f, 0.26f), 0});
    return lantern.mesh;
}

MeshData Tile() {
    MeshBuilder builder;
    builder.Add(Shape::Flat(Outlines::RoundedRectangle({2.1f, 2.1f}, 0.3f)), At(vec3(0), {-90, 0, 0}), {1, 1});
    return builder.mesh;
}

/// The same for the same tile and beat, from 0 to 9.
int DrawnFor(int tile, int beat) { return int(uint32_t(tile * 7919 + beat * 104729) * 2654435761u >> 16) % 10; }

/// Where the camera leans: to the side of a lantern that is held in the light.
float SideOf(const Lantern* held) {
    if (!held) return 0;
    const PressState press{.isDown = true, .isLongPress = true, .downTime = held->time}, none;
    const bool isLeft = held->x < 0;
    const Lean side = CameraLean(NoteBuff::CameraMove, isLeft ? press : none, isLeft ? none : press);
    return side == Lean::Left ? -1 : 1;
}

} // namespace

void LanternWorld::Build() {
    const auto looks = WorldLooks::Read();
    const WorldLook& look = looks.Of(riverOfLanterns);
    colours = &object().GetOrAdd<ColorController>();
    colours->Init(look);
    items = std::make_unique<RoadItems>(*colours);
    scenery = &SceneObject::New("scenery", &object())->Add<SceneryView>();
    scenery->Build(look, colours);
    weather = &SceneObject::New("weather", &object())->Add<WeatherView>();
    WorldLook clearSky = look; // nothing but showers between the player and his lanterns
    clearSky.weather.clear();
    weather->Build(clearSky, colours);
    lines = &SceneObject::New("beat lines", &object())->Add<BPMLineCreator>();
    figure = &SceneObject::New("figure", &object())->Add<LanternFigure>();
    figure->Build(colours);

    const auto make = [&](Drawn& drawn, const MeshData& shape, const Look& surface, int order) {
        drawn.mesh = std::make_unique<const Mesh>(shape);
        drawn.surface = colours->Surface(surface, order);
    };
    using enum ColorController::Order;
    make(dim, Paper(), {.base = Rgb(0xB49CF0), .glow = Rgb(0x8A70D6), .rim = 0.5f, .fog = 0, .neutralLight = true},
         Block);
    make(lit, Paper(), {.base = Rgb(0xFFE2B4), .glow = Rgb(0xFFE9B8), .rim = 0.2f, .fog = 0.2f, .neutralLight = true},
         Block);
    make(tile, Tile(), {.base = Colours::white, .glow = Colours::white, .rim = 0, .alpha = 0.34f}, Line);

    camera = &SceneObject::New("camera", &object())->Add<Camera>();
    camera->clears = false;
    camera->far = looks.camera.far;
}

void LanternWorld::Begin(float BPM, float FirstBPM, std::vector<float> beats, const std::shared_ptr<const Clip>& clip) {
    pulse.SetTempo(BPM, beats);
    lines->Build(colours, BPM, FirstBPM, std::move(beats));
    song.Listen(*this, clip);
}

void LanternWorld::ShowAnswer(const LanternRun& of, const LanternRun::Answer& answer) {
    const Lantern& lantern = of.lanterns[size_t(answer.lantern)];
    if (answer.grade == ScoreGrade::None) return figure->Strike(FigurePose::Miss);
    struck = float(time);
    struckAt = {lantern.x, stringHeight + bodyHalf, 0};
    const bool isLeft = lantern.x < 0;
    figure->Strike(lantern.isLong()  ? FigurePose::Hold
                   : lantern.isSmall ? FigurePose::Both
                   : isLeft          ? FigurePose::Left
                                     : FigurePose::Right);
    if (answer.isMoment || lantern.carries == NoteType::Normal) return;
    pulse.Accent(Time::game);
    if (lantern.carries == NoteType::Star) Messages::ChangeWeather(3); // it calls a shower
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
    scenery->time = weather->time = time;
    scenery->swelling = pulse.At(Time::game);

    constexpr float behind = 19.4f, above = 5.9f, goesAlong = 0.07f, leansBy = 0.7f, follows = 3;
    const float wanted = shown.x * goesAlong + leansBy * SideOf(shown.Holding());
    lean += (wanted - lean) * std::min(1.0f, follows * Time::delta);
    camera->object().position = {lean, above, -behind};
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
    const float onString = stringHeight + bodyHalf * size; // it touches the string when its time has come
    vec3 place(lantern.x, onString + LevelSettings::EnemySpeed * coming, 0);
    const float sway = 3 * std::sin(float(time) * 1.7f + lantern.time);
    float shown = 1, grown = size;
    bool isLit = false;
    switch (lantern.state) {
    case Lantern::Falling:
        if (coming > LevelSettings::EnemyMoveTime()) return;
        grown *= glm::smoothstep(0.0f, fadesIn, LevelSettings::EnemyMoveTime() - coming);
        break;
    case Lantern::Held:
        place.y = onString;
        grown *= 1.08f + 0.05f * std::sin(float(time) * 40);
        isLit = true;
        break;
    case Lantern::Lit: {
        if (since > risesFor) return;
        isLit = true;
        const float side = lantern.x < 0 ? -1 : 1;
        place = vec3(lantern.x, onString, 0) +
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
    if (lantern.isLong() && lantern.state < Lantern::Lit) DrawChain(lantern, drawn, list);
    if (isLit) Glows::Disc(list, place, {3.4f * grown, 0, 0}, {0, 3.4f * grown, 0}, warm * (0.75f * shown), 0.3f);
    if (lantern.carries == NoteType::Normal || lantern.state > Lantern::Held) return;
    const Item item = lantern.carries == NoteType::Star ? Item::Star : Item::Diamond;
    items->Draw(list, item, place + vec3(0, 0, -1), (item == Item::Star ? 0.62f : 1.1f) * grown,
                60 * float(std::sin(time * 2)));
    Glows::Disc(list, place, {2.2f * grown, 0, 0}, {0, 2.2f * grown, 0}, RoadItems::LightOf(item) * 0.55f, 0);
}

/// Above a long lantern hangs a small one for each moment that it wants light.
void LanternWorld::DrawChain(const Lantern& lantern, const Drawn& drawn, DrawList& list) const {
    constexpr float size = 0.46f;
    const float last = std::min(clock + LevelSettings::EnemyMoveTime(), lantern.end);
    for (float due = lantern.time + LanternRun::Moment(); due < last; due += LanternRun::Moment()) {
        if (due < clock) continue;
        const vec3 place(lantern.x, stringHeight + bodyHalf + LevelSettings::EnemySpeed * (due - clock), 0.2f);
        list.Add({.mesh = drawn.mesh.get(), .material = drawn.surface.get(), .place = At(place, vec3(0), vec3(size))});
    }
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
    const float hit = std::exp((struck - float(time)) / 0.09f), width = run->Reach() - 0.5f;
    const float foot = roadHeight + LanternFigure::lampHeight, top = stringHeight + 5;
    const float safe = run->IsSafe(clock) ? 0.55f + 0.35f * std::sin(clock * 30) : 1;
    const vec3 middle(run->x, (foot + top) / 2, 0.1f);
    Glows::Beam(list, middle, {3.4f * width, 0, 0}, {0, (top - foot) / 2, 0}, light * (0.7f * safe), 0);
    Glows::Beam(list, middle, {1.2f * width, 0, 0}, {0, (top - foot) / 2, 0}, light * (0.5f * safe), 0);
    Glows::Ring(list, {run->x, stringHeight, -0.2f}, vec3(width + 0.3f + 0.5f * hit, 0, 0), {0, 0.34f, 0}, light * safe,
                0);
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
                  .colour = {light.x, light.y, light.z, flash * bright}});
    }
}
