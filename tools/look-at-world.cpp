// Draws a stretch of a world as a player sees it: to look at it, and to measure the renderer.
//
//   build/play/look-at-world                        Evening Bay in a window, until it is closed
//   build/play/look-at-world shot=bay.png           a picture
//   build/play/look-at-world world=2028 scheme=1 frames=600
//                                                   without a window; says what drawing costs
#include "engine/Loop.h"
#include "engine/base/Numbers.h"
#include "engine/object/SceneObject.h"
#include "engine/render/Camera.h"
#include "engine/render/GlowRenderer.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Outdoors.h"
#include "engine/render/Screen.h"
#include "engine/render/Trail.h"
#include "engine/store/Files.h"
#include "engine/time/Time.h"
#include "world/SchemeDrawing.h"
#include "world/WorldLook.h"
#include "world/shapes/Balls.h"
#include "world/shapes/Blocks.h"
#include "world/shapes/Items.h"
#include "world/shapes/MeshBuilder.h"
#include "world/shapes/RoadLamps.h"
#include "world/shapes/RoadLines.h"
#include "world/shapes/Scenery.h"

#include <SDL.h>
#include <chrono>
#include <map>
#include <sstream>

namespace {

/// What hides much is drawn first.
namespace Order {
enum { Ball = 10, Block = 20, Edge = 30, Near = 40, Road = 50, Far = 60, Sky = 100, Water, Cloud, Mirror, Line };
}

// Must be filled before Build: materials and road lights copy their colours from it when they are
// made, while Lights reads it again whenever it draws.
Scheme scheme;

// Reads one colour scheme from a world's table, in which a line holds a role and its colours,
// separated by tabs. A missing file gives a scheme in which no role has been set.
Scheme ReadScheme(int world, size_t number) {
    Scheme read{};
    std::istringstream lines(Files::Read(Files::Assets(fmt::format("worlds/{}.txt", world))).value_or(""));
    for (std::string line; std::getline(lines, line);) {
        std::istringstream cells(line);
        std::vector<std::string> row;
        for (std::string cell; std::getline(cells, cell, '\t');) row.push_back(cell);
        auto role = Names::Find<Role>(row[0]);
        // The first three cells are not colours, so scheme 0 is in cell 3 and scheme 1 in cell 4.
        // A line that is too short, or whose role or colour cannot be read, is skipped.
        auto colour = row.size() > number + 3 ? Colour::Parse(row[number + 3]) : std::nullopt;
        if (role && colour) read[*role] = vec3(vec4(*colour));
    }
    return read;
}

// The look is taken by value because a reflection replaces its alpha with the strength of the
// mirror before the material is dressed.
std::shared_ptr<Material> Surface(Look look, int order, float mirror = 0) {
    auto material = std::make_shared<Material>("solid");
    if (mirror > 0) look.alpha = mirror;
    SchemeDrawing::Dress(*material, look, scheme);
    material->order = order;
    material->twoSided = true;
    // Reflections hide although they are transparent; other surfaces do so only at an alpha of
    // exactly 1.
    material->hides = mirror > 0 || look.alpha == 1;
    return material;
}

// Callers add components through the returned reference after the local handle is gone, so they
// rely on the scene to keep the object.
SceneObject& Stand(const Spot& spot) {
    auto object = SceneObject::New("piece");
    object->position = spot.place;
    object->SetEuler(spot.turn);
    object->scale = spot.size;
    return *object;
}

// Takes a shared mesh, for things that stand in many spots. The overload below makes a new mesh on
// each call and suits single things.
SceneObject& Show(std::shared_ptr<const Mesh> mesh, std::shared_ptr<Material> material, const Spot& spot) {
    SceneObject& object = Stand(spot);
    auto& renderer = object.Add<MeshRenderer>();
    renderer.mesh = std::move(mesh);
    renderer.materials = {std::move(material)};
    return object;
}
SceneObject& Show(const MeshData& mesh, std::shared_ptr<Material> material, const Spot& spot) {
    return Show(std::make_shared<Mesh>(mesh), std::move(material), spot);
}

/// The lights of one piece.
class Lights final : public Renderer {
public:
    std::vector<Glow> glows;

    void Append(DrawList& list, const View&) override {
        const mat4 place = object().ToWorld();
        for (const Glow& glow : glows) SchemeDrawing::Add(list, glow, scheme, place);
    }
};

// Without a spot the glows are in world coordinates, otherwise relative to the spot.
void Light(std::vector<Glow> glows, const Spot& spot = {}) { Stand(spot).Add<Lights>().glows = std::move(glows); }

/// A light in its object's plane, along the edges of the road.
void LightEdge(GlowRenderer::Shape shape, const Spot& spot, vec2 size, float strength) {
    auto& light = Stand(spot).Add<GlowRenderer>();
    const vec3 colour = scheme[Role::RoadEdge];
    light.colour = {colour.x, colour.y, colour.z, strength};
    light.shape = shape;
    light.size = size;
    light.faces = false;
}

void ShowPiece(const Piece& piece, vec3 from, bool isFar) {
    const int order = !isFar ? Order::Near : piece.look.alpha < 1 ? Order::Cloud : Order::Far;
    auto mesh = std::make_shared<Mesh>(piece.mesh);
    auto material = Surface(piece.look, order), mirrored = Surface(piece.look, Order::Mirror, piece.mirror);
    // The spot is copied because it is changed twice: first moved by `from`, then reflected. The
    // upright copy therefore has to be shown before the height is changed.
    for (Spot spot : piece.spots) {
        spot.place += from;
        // Comes before the check for triangles, so that pieces made of lights alone are lit too.
        if (!piece.glows.empty()) Light(piece.glows, spot);
        if (!mesh->triangles) continue;
        Show(mesh, material, spot);
        if (piece.mirror <= 0) continue;
        // Twice the water's height minus the piece's own: what stands 5 above the water appears 5
        // below it.
        spot.place.y = 2 * waterHeight - spot.place.y;
        // A reflection in a level plane keeps turns about y and reverses those about x and z; the
        // negative height scale turns the mesh upside down.
        Show(mesh, mirrored, {spot.place, spot.turn * vec3(-1, 1, -1), spot.size * vec3(1, -1, 1)});
    }
}

void ShowBlock(BlockKind kind, BlockState state, float x, float z) {
    // Of the blocks in ShowRoad, the one at z 12.4 is still Near, the long one at 28.05 is Middle,
    // and those from 51.5 on are Far.
    const Detail detail = z > 45 ? Detail::Far : z > 14 ? Detail::Middle : Detail::Near;
    const Spot spot{{x, 0, z}, vec3(0), Blocks::rootScale};
    Show(Blocks::Body(kind, state, detail), Surface(Blocks::BodyLook(kind, state), Order::Block), spot);
    Show(state == BlockState::Rest ? Blocks::Marks(kind) : Blocks::HitMarks(kind),
         Surface(Blocks::MarksLook(kind, state), Order::Block), spot);
    const vec3 size = Blocks::WorldSize(kind);
    // Lies flat just above the road and grows with the block. The 0.6 added to the length keeps
    // some light around even a short block.
    Light({Glow::Lying({x, roadHeight + 0.06f, z}, {size.x * 0.82f, size.z * 0.95f + 0.6f},
                       Blocks::RoadLight(kind, state), 0.42f)});
}

/// Hops from the golden block to the next one, over and over.
class Hop final : public Component {
public:
    // ShowRoad and main build on these two numbers: the first is also the distance between beats,
    // the second shifts blocks and beats so that the ball is at z 0 after 0.19 seconds.
    static constexpr float seconds = 0.46f, taken = 0.19f; ///< so far when it is at z 0

private:
    void OnFrame() override {
        const float time = float(std::fmod(Time::game, seconds)), share = time / seconds;
        // Sideways the ball speeds up and slows down, along the road it moves evenly at 17 units a
        // second. The hop is highest at half time, with 15 * 0.5 * 0.5 = 3.75 above the radius.
        object().position = {glm::mix(-1.9f, 2.06f, glm::smoothstep(0.0f, 1.0f, share)),
                             15 * share * (1 - share) + Balls::radius, 17 * (time - taken)};
    }
};

// Hop, trail and halo belong to one empty object, and the parts of the skin hang from it. Moving
// the parent therefore moves everything, while the parts keep their own joints and turn.
void ShowBall() {
    SceneObject& ball = Stand({});
    ball.Add<Hop>();
    auto& trail = ball.Add<Trail>();
    trail.colour = Colour{0.68f, 0.9f, 1};
    trail.endColour = trail.colour.WithAlpha(0);
    auto& halo = ball.Add<GlowRenderer>();
    halo.size = vec2(3.3f);
    halo.colour = Colour{0.67f, 0.92f, 1, 0.8f};
    for (const BallPart& part : BallSkin::Named("pearl").parts)
        Show(part.mesh, Surface(BallSkin::Surface(), Order::Ball), {part.joint, {17, 0, 22}}).SetParent(&ball, false);
}

void ShowRoad() {
    Show(RoadLines::Edges(260), Surface(RoadLines::LookOf(), Order::Edge), {{0, roadHeight + 0.05f, -14}});
    // Thirteen pairs of lights on each side, 20 apart from z -4 to 236. Each pair is one light on
    // the road and one standing at its edge.
    for (float side : {-RoadLines::halfWidth, RoadLines::halfWidth})
        for (int i = 0; i < 13; ++i) {
            const float z = float(i) * 20 - 4;
            // A quarter turn about x lays this light down, so its length of 10 runs along the
            // road.
            LightEdge(GlowRenderer::Bar, {{side, roadHeight + 0.04f, z}, {90, 0, 0}}, {1.3f, 10}, 0.17f);
            // Turned about y instead, this one stays upright; its length is now the first number
            // of the size, as the object's x axis points along the road.
            LightEdge(GlowRenderer::Wall, {{side, roadHeight + 0.55f, z}, {0, 90, 0}}, {10, 0.55f}, 0.38f);
        }
    auto beat = std::make_shared<Mesh>(RoadLines::Beat());
    auto line = Surface(RoadLines::LookOf(0.4f), Order::Line);
    for (int i = -2; i < 14; ++i) Show(beat, line, {{0, roadHeight + 0.03f, 17 * (float(i) * 0.46f - 0.19f)}});

    struct Note {
        float time, x;
        BlockKind kind;
    };
    using enum BlockKind;
    // Only the note at time 0 is shown as hit, the later ones rest. Half blocks follow at 0.23
    // seconds, half a beat, so the one at 1.15 lies between two lines.
    for (const Note& note : {Note{0, -1.9f, DefaultBlock},
                             {0.46f, 1.7f, DefaultBlock},
                             {0.92f, -2.9f, DefaultBlock},
                             {1.15f, -2.9f, HalfBlock},
                             {1.38f, -2.9f, HalfBlock},
                             {1.84f, 0, LongBlock},
                             {2.3f, 3.4f, DefaultBlock},
                             {2.76f, 0.2f, DefaultBlock},
                             {3.22f, -3.9f, SmallLongBlock},
                             {3.68f, 1.2f, DefaultBlock},
                             {4.14f, 4.2f, DefaultBlock}})
        ShowBlock(note.kind, note.time > 0 ? BlockState::Rest : BlockState::Perfect, note.x,
                  17 * (note.time - Hop::taken));
    // Both lights are in world coordinates around the first block. The ring lies 0.02 higher than
    // the glow, which keeps them out of one plane.
    Light({{{-1.9f, roadHeight + 0.12f, -3}, {3.9f, 0, 0}, {0, 0, 3.5f}, Colours::goldOnRoad, 0.5f, GlowShape::Ring},
           Glow::Lying({-1.9f, roadHeight + 0.1f, -3.2f}, {4.6f, 3.6f}, Colours::goldOnRoad, 0.36f)});
    Show(Items::Mesh(Item::Star), Surface(Items::LookOf(Item::Star), Order::Ball),
         {{3.4f, 1.7f, 35.9f}, {0, 14, 0}, vec3(2)});
    // Stands 0.3 beyond the star, so the star is seen in front of its own glow.
    Light({Glow::Upright({3.4f, 1.7f, 36.2f}, vec2(4.4f), Colours::gold, 0.95f)});
}

void ShowLamps(int world) {
    const RoadLamp lamp = RoadLamp::For(world);
    auto mesh = std::make_shared<Mesh>(lamp.mesh);
    auto material = Surface(lamp.look, Order::Near);
    for (int i = 0; i < 18; ++i) {
        // Even numbers stand on the left, odd ones on the right.
        const float side = i % 2 ? 1 : -1;
        // The whole-number division has to come before the conversion, so that both lamps of a
        // pair get the same z: 4 and 5 both give row 2.
        const Spot spot{{side * RoadLamp::aside, waterHeight, float(i / 2) * RoadLamp::distance - 2}};
        Show(mesh, material, spot);
        Light({Glow::Upright({0, lamp.lightHeight, 0}, vec2(lamp.haloRadius), lamp.light, lamp.strength),
               Glow::Lying({0, 0.05f, -1}, {0.7f, 2.6f}, lamp.light, 0.32f)},
              spot);
    }
}

/// Sky, water or road: they follow the camera by themselves.
void ShowGround(const MeshData& mesh, const char* shader, int order, const WorldLook& look) {
    // All three shaders get the same settings, whichever of them they use; only mesh, shader and
    // order tell the surfaces apart.
    auto material = std::make_shared<Material>(shader);
    material->order = order;
    material->twoSided = true;
    material->hides = order == Order::Road;
    material->Set("level", waterHeight);
    material->Set("mirroring", look.mirroring);
    material->Set("rippling", look.ripple);
    material->Set("path", look.lightPath);
    material->Set("ripple", Outdoors::Ripple());
    // The object itself stays at the origin while its surface follows the camera, so its own place
    // says nothing about whether it is in view.
    Show(mesh, material, {}).Get<MeshRenderer>()->everywhere = true;
}

// Puts together the scene for one world, with colours from `scheme` and fog, camera and water from
// the world's look. It reads `scheme` as it stands, so ReadScheme comes first.
void Build(int world) {
    const auto looks = WorldLooks::Parse(Files::Read(Files::Assets("worlds/worlds.json")).value_or(""));
    // Refers into `looks`, which therefore has to live until the end of the function.
    const WorldLook& look = looks.Of(world);
    auto& around = Surroundings::Now();
    around.fog = scheme[Role::Fog];
    around.light = scheme[Role::Light];
    around.ground = scheme[Role::Ground];
    around.skyBottom = scheme[Role::SkyBottom];
    around.skyTop = scheme[Role::SkyTop];
    // One vector holds four settings: the near and far ends of the fog, then the strength and
    // height of the mist.
    around.fogNear = look.fog.x;
    around.fogFar = look.fog.y;
    around.mist = look.fog.z;
    around.mistHeight = look.fog.w;

    const vec3 eye(-0.3f, looks.camera.above, -looks.camera.behind);
    auto& camera = Stand({eye, {looks.camera.tilt, 0, 0}}).Add<Camera>();
    camera.fieldOfView = looks.camera.fieldOfView;
    camera.clears = false;

    ShowGround(Outdoors::Sky(), "sky", Order::Sky, look);
    ShowGround(Outdoors::Water(look.lightPath.x), "water", Order::Water, look);
    ShowGround(Outdoors::Strip(2 * RoadLines::halfWidth, roadHeight), "strip", Order::Road, look);
    const Scenery scenery = Scenery::For(world);
    // Far pieces are counted from the eye, but only in x and z: their heights are absolute, as the
    // reflections need the true distance from the water.
    for (const Piece& piece : scenery.far) ShowPiece(piece, {eye.x, 0, eye.z}, true);
    for (const Piece& piece : scenery.near) ShowPiece(piece, vec3(0), false);
    ShowLamps(world);
    ShowRoad();
    ShowBall();
}

double Now() {
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// Expects at least one frame, since it divides by `frames` and reads from the sorted lists.
void Measure(int frames) {
    // Throws away what was counted before, so that each run, also the repeated ones in the window,
    // reports only its own frames.
    DrawCost::Take();
    std::vector<double> times, drawing;
    const double begun = Now();
    // The list of times serves as the counter. `last` starts at `begun`, so the first entry covers
    // the first frame in full.
    for (double last = begun; int(times.size()) < frames;) {
        Loop::Step(1 / 60.0f);
        Screen::Show();
        drawing.push_back(Loop::LastCost().drawing * 1000);
        const double now = Now();
        times.push_back(now - std::exchange(last, now));
    }
    // The rate comes from the mean over the whole run: a mean of 20 ms prints 50 frames a second.
    // Slow frames lower it, and p99 shows how slow they were.
    const double mean = (Now() - begun) / frames;
    std::ranges::sort(times);
    std::ranges::sort(drawing);
    const DrawCost cost = DrawCost::Take();
    // With 120 frames the 99th percentile is entry 118 of the sorted times. The drawing cost
    // printed is the median, entry 60.
    fmt::print("draw_calls: {}\ntriangles: {}\ndrawn_fps: {:.0f}\ndrawn_ms_mean: {:.2f}\ndrawn_ms_p99: {:.2f}\n"
               "drawing_on_main_thread_ms: {:.2f}\n",
               cost.calls / frames, cost.triangles / frames, 1000 / mean, mean, times[times.size() * 99 / 100],
               drawing[drawing.size() / 2]);
}

} // namespace

int main(int count, char** words) {
    std::map<std::string, std::string, std::less<>> wishes{{"world", "2024"}, {"scheme", "0"}};
    // "scheme=1" sets "scheme" to "1". Without an equals sign the whole word becomes both key and
    // value, because npos + 1 wraps to 0: a plain "frames" cannot be read as a number and ends up
    // as one frame.
    for (std::string word : std::span(words, size_t(count)).subspan(1))
        wishes[word.substr(0, word.find('='))] = word.substr(word.find('=') + 1);
    // Looking up a missing name adds it with an empty value, so ask `contains` before reading an
    // optional wish; afterwards it would be true.
    const auto number = [&](const char* name) { return Numbers::Read<int>(wishes[name]).value_or(0); };

    const bool isHidden = wishes.contains("shot") || wishes.contains("frames");
    Screen::Open({.title = "Songroad: a world", .hidden = isHidden});
    scheme = ReadScheme(number("world"), size_t(number("scheme")));
    Build(number("world"));
    // The time starts after Build, so reading and placing the world is not part of either number.
    const double begun = Now();
    Screen::WarmUp();
    const double warm = Now();
    Loop::Step(0);
    fmt::print("warm_up_ms: {:.0f}\nfirst_frame_ms: {:.0f}\n", warm - begun, Now() - warm);
    // Brings the ball to z 0 in ten steps of 0.019 seconds, so that the trail can follow it there.
    for (int i = 0; i < 10; ++i) Loop::Step(Hop::taken / 10);
    Screen::Show();
    // Step(0) draws without letting time pass, so the ball stays at z 0. The result is negated
    // because 0 means success to the caller of a program.
    if (wishes.contains("shot")) return !Screen::Shot({540, 960}, [] { Loop::Step(0); }).Save(wishes["shot"]);
    if (wishes.contains("frames")) Measure(std::max(number("frames"), 1));
    // Skipped in hidden runs, which end after their picture or measurement. In a window, events
    // are read once per 120 frames, and the costs are printed each time.
    for (bool open = !isHidden; open;) {
        for (SDL_Event event; SDL_PollEvent(&event);) open = open && event.type != SDL_QUIT;
        Measure(120);
    }
}
