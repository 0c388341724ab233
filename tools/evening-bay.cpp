// Draws a stretch of Evening Bay as a player sees it: to look at the renderer, and to measure it.
//
//   build/play/evening-bay                       in a window, until it is closed
//   build/play/evening-bay --shot bay.png        a picture
//   build/play/evening-bay --frames 600          without a window; says what drawing costs
#include "engine/Loop.h"
#include "engine/object/SceneObject.h"
#include "engine/render/Camera.h"
#include "engine/render/GlowRenderer.h"
#include "engine/render/Glows.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Outdoors.h"
#include "engine/render/Screen.h"
#include "engine/render/Trail.h"
#include "engine/time/Time.h"
#include "world/shapes/Balls.h"
#include "world/shapes/Blocks.h"
#include "world/shapes/Items.h"
#include "world/shapes/MeshBuilder.h"
#include "world/shapes/RoadLamps.h"
#include "world/shapes/Scenery.h"

#include <SDL.h>
#include <chrono>

namespace {

/// What hides much is drawn first.
enum Order {
    Ball = 10,
    Block = 20,
    Edge = 30,
    Near = 40,
    Road = 50,
    Far = 60,
    Sky = 100,
    Water = 110,
    Cloud = 120,
    Mirror = 130,
    Line = 140
};

const Scheme afterglow{{Rgb(0x1B1B4E), Rgb(0x8458AE), Rgb(0xF2A48E), Rgb(0xD8CCE8), Rgb(0x191B4A), Rgb(0x3A2F6E),
                        Rgb(0x9FE8FF), Rgb(0x3E8BFF), Rgb(0xFFCFA6), vec3(0)}};
constexpr float behindBall = 18.5f;

// Turns a look into a material in the afterglow colours. A `mirror` above 0 makes it the material
// of a reflection: it takes the place of the look's own alpha, so 0.3 gives a reflection of 30
// percent.
std::shared_ptr<Material> Surface(const Look& look, int order, float mirror = 0) {
    auto material = std::make_shared<Material>("solid");
    const float alpha = mirror > 0 ? mirror : look.alpha;
    material->Set("colour", vec4(look.base.In(afterglow), alpha));
    material->Set("glow", look.glow.In(afterglow));
    material->Set("rim", look.rim);
    material->Set("shine", look.shine);
    material->Set("fogShare", look.fog);
    material->Set("ownLit", look.neutralLight);
    material->order = order;
    // Reflections are drawn with a negative height scale, which reverses the winding of their
    // triangles, so neither side may be left out.
    material->twoSided = true;
    if (alpha < 1) material->blend = Material::Over;
    if (mirror > 0) material->hides = true;
    return material;
}

// Returns the renderer so that a caller can still exchange the mesh. ShowPiece and the lamps pass
// an empty mesh and then put in one that all copies share.
MeshRenderer& Show(const MeshData& mesh, std::shared_ptr<Material> material, vec3 place, vec3 turn = vec3(0),
                   vec3 size = vec3(1)) {
    auto object = SceneObject::New("piece");
    object->position = place;
    object->SetEuler(turn);
    object->scale = size;
    auto& renderer = object->Add<MeshRenderer>();
    renderer.mesh = std::make_shared<Mesh>(mesh);
    renderer.materials = {std::move(material)};
    return renderer;
}

/// The lights of one piece.
class Lights final : public Renderer {
public:
    std::vector<Glow> glows;

    void Append(DrawList& list, const View&) override {
        // Indexed with the number of a GlowShape, so the order here has to follow the order of
        // that enum's values.
        constexpr decltype(&Glows::Disc) shapes[] = {Glows::Disc, Glows::Plate, Glows::Ring,
                                                     Glows::Beam, Glows::Bar,   Glows::Wall};
        const mat4 place = object().ToWorld();
        // The 1 as fourth coordinate lets a light's place move with the object. The 3x3 part drops
        // that movement for the two directions, which are only turned and scaled.
        for (const Glow& glow : glows)
            shapes[size_t(glow.shape)](list, vec3(place * vec4(glow.place, 1)), glm::mat3(place) * glow.right,
                                       glm::mat3(place) * glow.up, glow.colour.In(afterglow) * glow.strength, glowFog);
    }
};

/// Hops from the golden block to the next one, over and over.
class Hop final : public Component {
public:
    static constexpr float seconds = 0.46f, taken = 0.19f; ///< so far when it is at z 0

private:
    void OnFrame() override {
        // Time wraps after each hop, so `share` runs from 0 up to just below 1 and then starts
        // again.
        const float time = float(std::fmod(Time::game, seconds)), share = time / seconds;
        // The height is a parabola that is 0 at both ends and 3.75 above the ball's radius at
        // share 0.5. Along the road the ball moves evenly, from 17 * (0 - 0.19) = -3.23 to 17 *
        // (0.46 - 0.19) = 4.59, which are the places of the first two blocks.
        object().position = {glm::mix(-1.9f, 2.06f, glm::smoothstep(0.0f, 1.0f, share)),
                             15 * share * (1 - share) + Balls::radius, 17 * (time - taken)};
    }
};

// The glows are relative to `place`, `turn` and `size`. With the defaults their coordinates are
// world coordinates, which the lights of the road and the blocks rely on.
void Light(std::vector<Glow> glows, vec3 place = vec3(0), vec3 turn = vec3(0), vec3 size = vec3(1)) {
    auto object = SceneObject::New("lights");
    object->position = place;
    object->SetEuler(turn);
    object->scale = size;
    auto& lights = object->Add<Lights>();
    lights.glows = std::move(glows);
}

// Shows each spot of a piece, its reflection if it has one, and its lights. All spots share one
// mesh and one material; `from` is added to each place.
void ShowPiece(const Piece& piece, vec3 from, bool isFar) {
    auto mesh = std::make_shared<const Mesh>(piece.mesh);
    // Transparent far pieces are blended over what is behind them, so they have to come after the
    // sky and the water, at 120 instead of 60.
    const int order = !isFar ? Near : piece.look.alpha < 1 ? Cloud : Far;
    auto material = Surface(piece.look, order), mirrored = Surface(piece.look, Mirror, piece.mirror);
    for (const Spot& spot : piece.spots) {
        if (mesh->triangles > 0) {
            Show({}, material, from + spot.place, spot.turn, spot.size).mesh = mesh;
            if (piece.mirror > 0) {
                vec3 below = from + spot.place;
                // Reflects the height at the water's surface: a piece 3 above the water gets its
                // image 3 below it.
                below.y = 2 * waterHeight - below.y;
                // Reflecting in a level plane reverses turns about x and z but keeps those about
                // y. The negative y scale then flips the mesh itself.
                Show({}, mirrored, below, spot.turn * vec3(-1, 1, -1), spot.size * vec3(1, -1, 1)).mesh = mesh;
            }
        }
        // Stands outside the check for triangles because a piece may consist of lights alone.
        if (!piece.glows.empty()) Light(piece.glows, from + spot.place, spot.turn, spot.size);
    }
}

void ShowBlock(BlockKind kind, BlockState state, float x, float z) {
    // Detail falls with the distance along the road: a block at z 12.4 is Near, one at 16.3 Middle
    // and one at 51.5 Far.
    const Detail detail = z > 45 ? Detail::Far : z > 14 ? Detail::Middle : Detail::Near;
    const vec3 size = Blocks::WorldSize(kind);
    Show(Blocks::Body(kind, state, detail), Surface(Blocks::BodyLook(kind, state), Block), {x, 0, z}, vec3(0),
         Blocks::rootScale);
    Show(state == BlockState::Rest ? Blocks::Marks(kind) : Blocks::HitMarks(kind),
         Surface(Blocks::MarksLook(kind, state), Block), {x, 0, z}, vec3(0), Blocks::rootScale);
    // Lies 0.06 above the road, so that it does not coincide with the road's surface.
    Light({Glow::Lying({x, roadHeight + 0.06f, z}, {size.x * 0.82f, size.z * 0.95f + 0.6f},
                       Blocks::RoadLight(kind, state), 0.42f)});
}

// Sky, water and road share these settings and differ in mesh, shader and order. Only the road is
// set to hide.
void Plain(const MeshData& mesh, const char* shader, int order) {
    auto material = std::make_shared<Material>(shader);
    material->order = order;
    material->twoSided = true;
    material->hides = order == Road;
    material->Set("mirroring", 0.92f);
    material->Set("path", vec3(-0.085f, 0.035f, 0.9f));
    material->Set("ripple", Outdoors::Ripple());
    Show(mesh, material, vec3(0));
}

// Sets up the whole scene once, before the first frame. The surroundings, the camera and the
// pieces stay as they are afterwards; of the things placed here, Hop moves the ball.
void Build() {
    auto& around = Surroundings::Now();
    around.fog = afterglow[Role::Fog];
    around.light = afterglow[Role::Light];
    around.ground = afterglow[Role::Ground];
    around.skyBottom = afterglow[Role::SkyBottom];
    around.skyTop = afterglow[Role::SkyTop];
    around.fogNear = 60;
    around.fogFar = 340;
    around.mist = 0.25f;
    around.mistHeight = 7;

    const vec3 eye(-0.3f, 11.5f, -behindBall);
    auto camera = SceneObject::New("camera");
    camera->position = eye;
    camera->SetEuler({16.5f, 0, 0});
    camera->Add<Camera>().clears = false;

    Plain(Outdoors::Sky(), "sky", Sky);
    Plain(Outdoors::Water(-0.085f), "water", Water);
    Plain(Outdoors::Strip(17.2f, roadHeight), "strip", Road);

    const Scenery scenery = Scenery::For(2024);
    // Far pieces are placed relative to the eye in x and z, near pieces relative to the world's
    // origin. The height is never shifted, so both kinds keep their relation to the water.
    for (const Piece& piece : scenery.far) ShowPiece(piece, {eye.x, 0, eye.z}, true);
    for (const Piece& piece : scenery.near) ShowPiece(piece, vec3(0), false);

    const RoadLamp lamp = RoadLamp::For(2024);
    auto lampMesh = std::make_shared<const Mesh>(lamp.mesh);
    auto lampMaterial = Surface(lamp.look, Near);
    // Nine pairs of lamps, the first at z -2, which is beside the start of the road and still in
    // front of the camera at -18.5.
    for (int i = 0; i < 9; ++i)
        for (float side : {-1.0f, 1.0f}) {
            const vec3 place(side * RoadLamp::aside, waterHeight, float(i) * RoadLamp::distance - 2);
            Show({}, lampMaterial, place).mesh = lampMesh;
            // These places are relative to the lamp, because `place` is handed to Light as well.
            Light({Glow::Upright({0, lamp.lightHeight, 0}, vec2(lamp.haloRadius), lamp.light, lamp.strength),
                   Glow::Lying({0, 0.05f, -1}, {0.7f, 2.6f}, lamp.light, 0.32f)},
                  place);
        }

    const Look edge{.base = Role::RoadEdge, .glow = Paint(Role::RoadEdge) * 0.86f, .rim = 0};
    const auto flat = [](float width, float depth) {
        return MeshBuilder()
            .Add(Shape::Flat(Outlines::Rectangle({width, depth})), At(vec3(0), {90, 0, 0}), {1, 1})
            .mesh;
    };
    for (float side : {-8.6f, 8.6f}) {
        // 260 long and centred at 116, the strip reaches from z -14 to 246. The 13 lights stand in
        // the middle of its sections of 20, at -4, 16 and so on up to 236.
        Show(flat(0.16f, 260), Surface(edge, Edge), {side, roadHeight + 0.05f, 116});
        for (int i = 0; i < 13; ++i) {
            const float z = float(i) * 20 - 4;
            Light({Glow::Lying({side, roadHeight + 0.04f, z}, {1.3f, 10}, Role::RoadEdge, 0.17f, GlowShape::Edge),
                   {{side, roadHeight + 0.55f, z}, {0, 0, 10}, {0, 0.55f, 0}, Role::RoadEdge, 0.38f, GlowShape::Wall}});
        }
    }
    Look line = edge;
    line.alpha = 0.4f;
    // One line per beat of 0.46 seconds, placed with the same formula as the blocks. Beat 4 is at
    // 17 * (1.84 - 0.19) = 28.05, where the long block lies, and gets the thicker line.
    for (int i = -2; i < 14; ++i)
        Show(flat(16.6f, i == 4 ? 0.22f : 0.09f), Surface(line, Line),
             {0, roadHeight + 0.03f, 17 * (float(i) * 0.46f - 0.19f)});

    // `time` is in seconds and becomes a distance of 17 units a second. The 0.19 below has to
    // equal Hop::taken, or the ball would miss the blocks.
    struct Note {
        float time, x;
        BlockKind kind;
        BlockState state;
    };
    using enum BlockKind;
    constexpr auto rest = BlockState::Rest, perfect = BlockState::Perfect;
    for (const Note& note : {Note{0, -1.9f, DefaultBlock, perfect},
                             {0.46f, 1.7f, DefaultBlock, rest},
                             {0.92f, -2.9f, DefaultBlock, rest},
                             {1.15f, -2.9f, HalfBlock, rest},
                             {1.38f, -2.9f, HalfBlock, rest},
                             {1.84f, 0, LongBlock, rest},
                             {2.3f, 3.4f, DefaultBlock, rest},
                             {2.76f, 0.2f, DefaultBlock, rest},
                             {3.22f, -3.9f, SmallLongBlock, rest},
                             {3.68f, 1.2f, DefaultBlock, rest},
                             {4.14f, 4.2f, DefaultBlock, rest}})
        ShowBlock(note.kind, note.state, note.x, 17 * (note.time - 0.19f));
    Show(Items::Mesh(Item::Star), Surface(Items::LookOf(Item::Star), Ball), {3.4f, 1.7f, 35.9f}, {0, 14, 0}, vec3(2));
    Light({Glow::Upright({3.4f, 1.7f, 36.2f}, vec2(4.4f), Colours::gold, 0.95f)});

    // The place given here does not matter for long: Hop sets the position anew in each frame. The
    // turn stays.
    auto& ball = Show(Balls::Mesh(4001), Surface(Balls::LookOf(4001), Ball), vec3(0), {17, 0, 22}).object();
    ball.Add<Hop>();
    auto& trail = ball.Add<Trail>();
    trail.colour = Colour{0.68f, 0.9f, 1};
    // Fades to the same colour without alpha, so the trail does not change its hue towards the
    // end.
    trail.endColour = trail.colour.WithAlpha(0);
    auto& halo = ball.Add<GlowRenderer>();
    halo.size = vec2(3.3f);
    halo.colour = Colour{0.67f, 0.92f, 1, 0.8f};
    // The ring lies 0.02 above the wider glow, so the two do not share one plane.
    Light({Glow::Lying({-1.9f, roadHeight + 0.12f, -3}, {3.9f, 3.5f}, Colours::goldOnRoad, 0.5f, GlowShape::Ring),
           Glow::Lying({-1.9f, roadHeight + 0.1f, -3.2f}, {4.6f, 3.6f}, Colours::goldOnRoad, 0.36f)});
}

// Milliseconds of a clock that never runs backwards. Only differences between two calls mean
// anything.
double Now() {
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// Draws `frames` frames, at least one, and prints costs per frame. The draw calls and triangles
// are what has gathered since the last DrawCost::Take, so that call has to come right before the
// first frame measured.
void Measure(int frames) {
    std::vector<double> times;
    double last = Now(), drawing = 0;
    for (int i = 0; i < frames; ++i) {
        Loop::Step(1 / 60.0f);
        Screen::Show();
        drawing += Loop::LastCost().drawing * 1000;
        const double now = Now();
        // std::exchange returns the previous moment and stores the new one, so each entry runs
        // from the end of one frame to the end of the next and includes Screen::Show.
        times.push_back(now - std::exchange(last, now));
    }
    std::ranges::sort(times);
    const DrawCost cost = DrawCost::Take();
    // Reads the median and the 99th percentile from the sorted times: with 600 frames, entries 300
    // and 594. The frame rate comes from the median, so a few slow frames do not change it.
    fmt::print("draw_calls: {}\ntriangles: {}\ndrawn_fps: {:.0f}\nframe_ms_median: {:.2f}\nframe_ms_p99: "
               "{:.2f}\ndrawing_on_main_thread_ms: {:.2f}\n",
               cost.calls / frames, cost.triangles / frames, 1000 / times[times.size() / 2], times[times.size() / 2],
               times[times.size() * 99 / 100], drawing / frames);
}

} // namespace

int main(int count, char** words) {
    // A mode counts only if a value follows it, so words[2] can be read wherever `mode` is not
    // empty. A lone "--shot" opens the window.
    const std::string_view mode = count > 2 ? words[1] : "";
    Screen::Open({.title = "Evening Bay", .hidden = !mode.empty()});
    Build();
    const double begun = Now();
    Screen::WarmUp();
    Loop::Step(0);
    Screen::Show();
    fmt::print("first_frame_ms: {:.0f}\n", Now() - begun);
    // Discards the cost of the first frame, which would otherwise be spread over the measured
    // ones.
    DrawCost::Take();
    if (mode == "--shot") {
        // The ten steps add up to 0.19 seconds, which brings the ball to z 0. Short steps move it
        // there along its path instead of in one jump, so the trail has places to follow.
        for (int i = 0; i < 10; ++i) Loop::Step(Hop::taken / 10, false);
        // Save reports success as true, while a process reports it as 0, hence the negation.
        return !Screen::Shot({540, 960}, [] { Loop::Step(0); }).Save(words[2]);
    }
    // std::atoi gives 0 for a word that is not a number; the lower limit of 1 keeps Measure from
    // dividing by zero.
    if (mode == "--frames") return Measure(std::max(std::atoi(words[2]), 1)), 0;
    for (bool open = true; open;) {
        for (SDL_Event event; SDL_PollEvent(&event);) open = open && event.type != SDL_QUIT;
        Measure(120);
    }
}
