/*
 * Draws blocks, a small road with a hopping ball, and treasures inside windows. Blocks of both
 * BlockModel and RoadModel come from ShownBlock::Of, which builds the meshes and materials of a
 * block once and keeps them. All movement is worked out from the game time on each call, so the
 * models store no progress. Draw lists receive plain pointers to meshes and materials, which is
 * why these live in static caches or members and not in the methods.
 */
#include "world/ShopModels.h"

#include "engine/object/Register.h"
#include "engine/object/SceneObject.h"
#include "engine/render/Named.h"
#include "engine/time/Time.h"
#include "engine/ui/Rect.h"
#include "world/BallLook.h"
#include "world/BlockBody.h"
#include "world/SchemeDrawing.h"
#include "world/shapes/Balls.h"
#include "world/shapes/MeshBuilder.h"
#include "world/shapes/Treasures.h"

#include <cmath>
#include <map>

REGISTER(BlockModel)
REGISTER(RoadModel)
REGISTER(TreasureModel)

namespace {

constexpr vec3 tilt{-34, 0, 0}; // degrees

// Sets only the block's colour and leaves other roles at their default. The hue wraps around, so 4
// shows the same colour as 1.
Scheme InHue(int hue) {
    constexpr vec3 blocks[] = {Rgb(0x3E8BFF), Rgb(0x7A6BFF), Rgb(0x22B8D6)};
    Scheme scheme{};
    scheme[Role::Block] = blocks[size_t(hue) % std::size(blocks)];
    return scheme;
}

/// A block in its three states, ready to draw in a window.
class ShownBlock {
public:
    // The reference stays valid while other blocks are added, because the map holds pointers and
    // nothing is ever removed. The first call for a combination builds its meshes, so it takes
    // longer than later ones.
    static const ShownBlock& Of(BlockSet set, BlockKind kind, int hue) {
        static std::map<std::tuple<BlockSet, BlockKind, int>, std::unique_ptr<const ShownBlock>> all;
        auto& block = all[{set, kind, hue}];
        if (!block) block = std::make_unique<const ShownBlock>(set, kind, hue);
        return *block;
    }

    ShownBlock(BlockSet set, BlockKind itsKind, int hue) : kind(itsKind) {
        // `states` is indexed by the value of BlockState, here and in Draw, so its size has to
        // match the number of states.
        for (size_t i = 0; i < states.size(); ++i) {
            const auto state = BlockState(i);
            const bool isAtRest = state == BlockState::Rest;
            const auto make = [&](Part& part, const MeshData& shape, Look look) {
                part.mesh = std::make_unique<const Mesh>(shape);
                // Without a share of fog, the block doesn't fade into the haze of a level.
                look.fog = 0;
                SchemeDrawing::Apply(part.surface, look, InHue(hue));
                part.surface.isTwoSided = true;
            };
            make(states[i].body, Blocks::Body(kind, state, Detail::Near, set), Blocks::BodyLook(kind, state, set));
            make(states[i].marks, isAtRest ? Blocks::Marks(kind, Detail::Near, set) : Blocks::HitMarks(kind, set),
                 Blocks::MarksLook(kind, state, set));
        }
    }

    /// `place` is the block's transform before a landing. `secondsSinceLanding` is -1 if there was none.
    void Draw(DrawList& list, const mat4& place, double secondsSinceLanding, Colour colour) const {
        // Times count from the landing: the block was laid long before it, is pressed at 0 and
        // then looked at `secondsSinceLanding` later.
        BlockBody block{.laidAt = -1000};
        if (secondsSinceLanding >= 0) block.Press(0, true);
        const auto pose = block.At(std::max(secondsSinceLanding, -1.0));
        const mat4 whole = place * At({0, 0.5f * pose.height, 0}, vec3(0), Blocks::StretchOf(kind));
        const State& now = states[size_t(pose.state)];
        for (const Part* part : {&now.body, &now.marks})
            list.Add({.mesh = part->mesh.get(), .material = &part->surface, .place = whole, .colour = colour});
    }

private:
    struct Part {
        std::unique_ptr<const Mesh> mesh;
        Material surface{"solid"};
    };
    struct State {
        Part body, marks;
    };
    BlockKind kind;
    std::array<State, 3> states;
};

} // namespace

void BlockModel::Append(DrawList& list, const View&) {
    constexpr double goldSeconds = 0.9;
    // With a landing every 3 seconds, game time 6.4 is 0.4 seconds after one. At 7.5 it has been
    // 1.5 seconds, which is over the limit, so the block is drawn at rest.
    const double since = every > 0 ? std::fmod(Time::game, double(every)) : -1;
    ShownBlock::Of(blocks, kind, hue)
        .Draw(list, object().ToWorld() * At(vec3(0), tilt) * At({0, 0.4f, 0}), since < goldSeconds ? since : -1,
              colour);
}

void RoadModel::Append(DrawList& list, const View&) {
    constexpr double hopSeconds = 0.62;
    constexpr float shrinkPerBlock = 0.27f, hopHeight = 2.6f, ballSize = 1.5f, width = 10.6f, height = 13.6f,
                    frontEdge = 3.9f;
    constexpr int blocksAhead = 14, blocksBehind = 1;
    constexpr float sideways[] = {0, 1.5f, -1.2f, 0.6f, -1.8f, 1.1f, -0.4f, 1.9f};
    const double hops = Time::game / hopSeconds;
    // Wrapping keeps the number within an int. A million is a multiple of the eight sideways
    // positions, so the row of blocks continues without a jump.
    const int currentBlock = int(std::fmod(std::floor(hops), 1e6));
    const auto share = float(hops - std::floor(hops));
    // The 8 keeps the index positive for block -1, which is drawn behind the very first one.
    const auto xOf = [&](int block) { return sideways[size_t(block + 8) % std::size(sideways)]; };
    const Rect* rect = Rect::Of(object());
    const vec2 space = rect ? rect->size() : vec2(width, height);
    // Scales the road to fit the narrower direction. `horizon` is the height above the front block
    // in scaled units, so a taller rectangle gets a longer road and not a larger one.
    const float scale = std::min(space.x / width, space.y / height), horizon = space.y / scale - frontEdge;
    const mat4 whole = object().ToWorld() * At({0, frontEdge * scale - space.y / 2, 0}, vec3(0), vec3(scale));
    const ShownBlock& shown = ShownBlock::Of(blocks, BlockKind::DefaultBlock, hue);
    // Goes from the furthest block to the nearest, so that near blocks are added after those they
    // may cover.
    for (int i = blocksAhead; i >= -blocksBehind; --i) {
        // The front block has size 1, one 10 blocks away about 0.27. The distance never goes below
        // -2, so the divisor stays above 0.
        const float distance = float(i) - share, size = 1 / (1 + shrinkPerBlock * distance);
        // Blocks fade in between 13.5 and 7.5 blocks away, and fade out just behind the ball,
        // where they are gone at -0.85. New blocks therefore appear unseen at the horizon.
        const float alpha =
            glm::clamp(std::min((blocksAhead - 0.5f - distance) / 6, 6 * (distance + 0.85f)), 0.0f, 1.0f);
        const mat4 place =
            At({xOf(currentBlock + i) * size, horizon * (1 - size), 3 * distance}, {-12 - 24 * size, 0, 0}, vec3(size));
        // Blocks ahead haven't been hit yet. The current one was hit when this hop began, the one
        // behind it a whole hop earlier.
        shown.Draw(list, whole * place, i > 0 ? -1 : (share - float(i)) * hopSeconds,
                   colour.WithAlpha(colour.a * alpha));
    }
    const auto look = BallLook::Named(ball);
    const auto worn = OrnamentLook::Named(wears);
    // The hop is a parabola: 0 at both landings and 1 halfway. Sideways, the ball moves evenly and
    // arrives above the next block just as that one becomes the current one.
    const float lift = 4 * share * (1 - share), x = glm::mix(xOf(currentBlock), xOf(currentBlock + 1), share);
    const mat4 middle = whole * At({x, hopHeight * lift + 0.9f * ballSize, -1}, vec3(0), vec3(ballSize));
    // characters run forwards; other balls don't roll here, so that players can see their pattern
    const vec3 lean(16 * (2 * share - 1), 180, 0);
    // The lean goes from -16 to 16 degrees during a hop and is 0 at its top.
    look->Draw(list, middle * At(vec3(0), look->isCharacter() ? lean : look->pose + vec3(lean.x, 0, 0)),
               {.action = BallPosture::Hop, .time = share}, colour.a);
    if (worn) worn->Draw(list, middle * At(vec3(0), lean, vec3(look->ornamentSize)), colour.a);
}

void TreasureModel::Append(DrawList& list, const View&) {
    static const Material surface = [] {
        Material material("solid");
        SchemeDrawing::Apply(material, BallShape::Surface(), {});
        material.isTwoSided = true;
        return material;
    }();
    static ::Named<const Mesh> all;
    // Looks the mesh up only at first and when the name has changed. The argument also stores the
    // new name, so the next frame skips this. Holding the mesh in a member keeps the pointer in
    // the list valid.
    if (!mesh || shownTreasure != treasure)
        mesh = all.Get(shownTreasure = treasure,
                       [](const std::string& name) { return std::make_shared<const Mesh>(Treasures::Mesh(name)); });
    list.Add({.mesh = mesh.get(), .material = &surface, .place = object().ToWorld(), .colour = colour});
}
