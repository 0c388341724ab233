/*
 * Builds the meshes of blocks and picks the colours they are drawn with. Each mesh is put together
 * in road units, with forward along +z, and passes through InBlockSpace once as the last step,
 * because drawing stretches it by StretchOf. Body, Marks, HitMarks and SpentMarks give the
 * geometry, while BodyLook, MarksLook and RoadLight give the colours, so a new kind has to be
 * considered in both groups. A block set changes a block through the functions and paints of its
 * BlockStyle.
 */
#include "world/shapes/Blocks.h"

#include "engine/base/Names.h"
#include "world/shapes/BlockSets.h"

namespace {

constexpr float plateWidth = 2 * Blocks::plateReach, markHeight = 0.025f;

// The trap is tested first, so it keeps its own foot even in the Perfect state.
BlockFoot FootOf(BlockKind kind, BlockState state) {
    if (kind == BlockKind::TrapBlock) return {0.42f, {1, 0.75f, 1.1f}};
    if (state == BlockState::Perfect) return {0.55f, {1, 0.62f, 0.42f}};
    return {};
}

vec3 Towards(vec3 hue, float amount) { return glm::mix(vec3(1), hue, amount); }

/// Adds a piece of a rail. Its edges are sharp, so that it joins the next piece.
void AddRail(MeshBuilder& builder, vec3 size, const BlockFoot& foot, bool isBright) {
    const float top = isBright ? 0.96f : 0.72f, glow = isBright ? 0.7f : 0.3f;
    const auto shade = [=](vec3 place, vec3 normal) {
        // Runs from 0 at the bottom of the box to 1 at its top. For a rail 0.5 high, place.y goes
        // from -0.25 to 0.25, and the sum gives 0 and 1.
        const float height = place.y / size.y + 0.5f;
        const float light = glm::mix(foot.brightness, top, height) * (normal.y > 0.6f ? 1 : 0.82f);
        return vec4(light * Towards(foot.hue, 1 - height), glow * (0.35f + 0.65f * height));
    };
    builder.Add(Shape::Box(size), At({0, -0.1f - size.y / 2, 0}), shade);
}

void AddSpikes(MeshBuilder& builder, vec3 size) {
    for (const float side : {-1.0f, 1.0f})
        for (const float row : {-0.95f, 0.0f, 0.95f})
            builder.Add(Shape::Cone(0.26f, 0.62f, 4), At({side * (size.x / 2 - 0.55f), 0.28f, row}, {0, 45, 0}),
                        {0.8f, 0.35f});
}

/// Adds a flat, glowing shape on top of a block.
void AddMark(MeshBuilder& builder, const MeshData& flat, vec3 place, vec3 colour = vec3(1), float turn = 0) {
    // The turn by -90 degrees lays an upright shape down. The y of its outline becomes -z on the
    // block, so what points down in an outline points forward on the road.
    builder.Add(flat, At(place, {-90, 0, turn}), {colour, 1});
}

void AddPanel(MeshBuilder& builder, vec2 size, float radius, float x, float height, float grey = 1) {
    AddMark(builder, Shape::Flat(Outlines::RoundedRectangle(size, radius, 3)), {x, height, 0}, vec3(grey));
}

void AddFrame(MeshBuilder& builder, vec2 size, float radius, float width, float height, vec3 colour = vec3(1)) {
    // The inner radius shrinks with the width, so that the band is equally wide at the corners:
    // 0.35 and 0.1 give 0.25. The limit keeps it above 0 when the band is wider than the radius.
    AddMark(builder,
            Shape::Frame(Outlines::RoundedRectangle(size, radius),
                         Outlines::RoundedRectangle(size - 2 * width, std::max(radius - width, 0.02f))),
            {0, height, 0}, colour);
}

/// Adds the frame that a block has after a landing. Some sets have their own.
void AddHitFrame(MeshBuilder& builder, BlockKind kind, BlockSet set, float width) {
    const vec3 size = Blocks::WorldSize(kind);
    // A set's own function decides the whole frame, so `width` counts only for the plain one.
    if (const auto hit = BlockStyle::Of(set).hit)
        hit(builder, {.kind = kind, .size = size, .isBright = true});
    else
        AddFrame(builder, {size.x - 0.36f, size.z - 0.36f}, 0.3f, width, 0.03f);
}

/// Adds a line along each side of a rail block. The front and back stay open, because the rail continues there.
void AddSides(MeshBuilder& builder, vec3 size) {
    for (const float side : {-1.0f, 1.0f})
        AddMark(builder, Shape::Flat(Outlines::Rectangle({0.1f, size.z})), {side * (size.x / 2 - 0.12f), 0.02f, 0});
}

void AddPlate(MeshBuilder& builder, vec3 size, float height) {
    const float depth = size.z - 0.8f;
    // The limit keeps the corners of both ends from running into each other. A block 1.5 deep has
    // a plate of 0.7, which allows 0.34, so the radius stays 0.3.
    AddPanel(builder, {plateWidth, depth}, std::min(0.3f, depth / 2 - 0.01f), 0, height);
}

void AddCross(MeshBuilder& builder, vec3 size) {
    for (const float turn : {45.0f, -45.0f})
        AddMark(builder, Shape::Flat(Outlines::RoundedRectangle({2, 0.34f}, 0.16f, 3)), {0, 0.03f, 0}, vec3(1), turn);
    AddFrame(builder, {size.x - 0.7f, size.z - 0.7f}, 0.35f, 0.1f, markHeight);
}

/// Adds the plate, and arrows pointing to it, on the side of the wall that faces the player.
void AddWallMarks(MeshBuilder& builder, vec3 size) {
    // The gap of 0.015 keeps the marks off the face of the wall, where they would flicker at the
    // same depth.
    const float front = -size.z / 2 - 0.015f;
    builder.Add(Shape::Flat(Outlines::RoundedRectangle({plateWidth, 1}, 0.2f)), At({0, 0.25f, front}, {0, 180, 0}),
                {1, 1});
    const Outline arrow{{-0.2f, -0.36f}, {0.06f, -0.36f}, {0.38f, 0}, {0.06f, 0.36f}, {-0.2f, 0.36f}, {0.12f, 0}};
    for (const float side : {-1.0f, 1.0f})
        for (int i = 0; i < 4; ++i) {
            const float step = float(i);
            // The outline points to +x, and the half turn around y makes that -x. This is right
            // for arrows at positive x; those on the other side get another half turn to point to
            // the plate.
            builder.Add(Shape::Flat(arrow),
                        At({side * (2 + step * 1.2f), 0.25f, front}, {0, 180, side > 0 ? 0.0f : 180.0f}),
                        {0.9f - step * 0.1f, 1});
        }
}

/// Adds an arrow that points along the rail.
void AddArrow(MeshBuilder& builder, float z) {
    const Outline arrow{{-0.9f, -0.12f}, {0, -0.7f}, {0.9f, -0.12f}, {0.9f, 0.2f}, {0, -0.38f}, {-0.9f, 0.2f}};
    AddMark(builder, Shape::Flat(arrow), {0, 0.03f, z});
}

/// Adds a tube of light, half sunk into the rail. It has a round end on the rail's first block and on its last.
void AddLightTube(MeshBuilder& builder, BlockKind kind, vec3 size) {
    constexpr float radius = 0.46f, end = 0.64f;
    const vec3 stretch(2.1f, 1, 1);
    const auto shade = [](vec3, vec3 normal) {
        return vec4(0.86f + 0.14f * normal.y, 0.86f + 0.14f * normal.y, 0.9f + 0.1f * normal.y, 0.92f);
    };
    const bool isBody = kind == BlockKind::LongBody;
    // On a first or last block, the tube leaves room for the round end. With a depth of 5.1 the
    // length is 2.55 - 0.64 - 0.46 = 1.45, so a LongHead has its tube from z 1.1 to the edge at
    // 2.55, and the round end reaches back to 0.64. LongTail is the mirror image.
    const float length = isBody ? size.z : size.z / 2 - end - radius, forward = kind == BlockKind::LongTail ? -1 : 1;
    const float middle = isBody ? 0 : forward * (size.z - length) / 2;
    builder.Add(Shape::Cylinder(radius, radius, length, 16), At({0, 0, middle}, {90, 0, 0}, stretch), shade);
    if (!isBody)
        builder.Add(Shape::SpherePart(radius, {0, 360}, {0, 90}, 16, 4),
                    At({0, 0, middle - forward * length / 2}, {-90 * forward, 0, 0}, stretch), shade);
}

/// Shrinks a mesh, because blocks are stretched when they are drawn.
MeshData InBlockSpace(BlockKind kind, const MeshBuilder& builder) {
    MeshBuilder shrunk;
    shrunk.Append(builder.mesh, At(vec3(0), vec3(0), 1.0f / Blocks::StretchOf(kind)));
    return shrunk.mesh;
}

bool IsRail(BlockKind kind) {
    // One rule with this look that is marked as a rail is enough.
    return std::ranges::any_of(blockRules, [=](const BlockRules& one) { return one.isRail && one.look == kind; });
}

Paint BodyColour(BlockKind kind, BlockState state) {
    // Traps stay rose in each state and only get paler, so they never turn gold.
    if (kind == BlockKind::TrapBlock)
        return state == BlockState::Rest ? Colours::rose : glm::mix(Colours::rose, Colours::white, 0.35f);
    if (state == BlockState::Rest) return Role::Block;
    return state == BlockState::Pressed ? Colours::white : Colours::gold;
}

} // namespace

namespace Blocks {

BlockSet SetNamed(std::string_view name) { return Names::Find<BlockSet>(name).value_or(BlockSet::Classic); }

vec3 WorldSize(BlockKind kind) {
    switch (kind) {
    case BlockKind::HalfBlock: return {4.8f, 0.6f, 1.5f};
    case BlockKind::SmallLongBlock: return {5.2f, 0.8f, 1.9f};
    case BlockKind::LongBlock: return {13, 0.9f, 3.6f};
    case BlockKind::MoveWall: return {15, 1.7f, 0.62f};
    case BlockKind::LongHead:
    case BlockKind::LongTail: return {4.8f, 0.8f, 5.1f};
    case BlockKind::LongBody: return {4, 0.5f, 3.2f};
    default: return {4.8f, 0.8f, 3};
    }
}

vec3 StretchOf(BlockKind kind) {
    constexpr vec3 wallStretch{0.52f, 3, 1};
    return kind == BlockKind::MoveWall ? Road::blockScale * wallStretch : Road::blockScale;
}

MeshData Body(BlockKind kind, BlockState state, Detail detail, BlockSet set) {
    const vec3 size = WorldSize(kind);
    const BlockFoot foot = FootOf(kind, state);
    MeshBuilder builder;
    if (kind == BlockKind::LongBody) {
        // Unlike the other bodies, this one gets brighter only for Perfect, not for Pressed.
        AddRail(builder, size, foot, state == BlockState::Perfect);
        return InBlockSpace(kind, builder);
    }
    const bool isWall = kind == BlockKind::MoveWall;
    // A set builds a wall as a slab lying on its back, 15 wide, 0.62 high and 1.7 deep, so height
    // and depth change places here.
    const BlockPiece piece{.kind = kind,
                           .size = isWall ? vec3(size.x, size.z, size.y) : size,
                           .detail = detail,
                           .isBright = state != BlockState::Rest || kind == BlockKind::TrapBlock,
                           .foot = foot};
    MeshBuilder slab;
    BlockStyle::Of(set).body(slab, piece);
    // The turn brings the slab's top to the player's side, at z -0.31. The shift then makes the
    // wall stand from y -0.7 to y 1, and the height below relies on that.
    builder.Append(slab.mesh, isWall ? At({0, 1 - size.y / 2, -size.z / 2}, {-90, 0, 0}) : mat4(1));
    if (isWall) // walls catch less light, so they glow, most of all at the top
        for (auto& vertex : builder.mesh.vertices) {
            // Gives 0 at y -0.7 and 1 at y 1. The bottom keeps 0.4 of its colour and glows by at
            // least 0.35; the top keeps all of it and glows by at least 0.7.
            const float height = (vertex.place.y - 1) / size.y + 1;
            vertex.colour =
                vec4(vec3(vertex.colour) * (0.4f + 0.6f * height), std::max(vertex.colour.w, 0.35f + 0.35f * height));
        }
    if (kind == BlockKind::DefaultBlock) // on a spiral, players see these blocks from below
        for (auto& vertex : builder.mesh.vertices)
            if (vertex.normal.y < -0.6f) vertex.colour = vec4(vec3(0.92f), 0.7f);
    if (kind == BlockKind::TrapBlock) AddSpikes(builder, size);
    return InBlockSpace(kind, builder);
}

MeshData Marks(BlockKind kind, Detail detail, BlockSet set) {
    const vec3 size = WorldSize(kind);
    MeshBuilder builder;
    if (kind == BlockKind::TrapBlock)
        AddCross(builder, size);
    else if (kind == BlockKind::MoveWall)
        AddWallMarks(builder, size);
    else if (IsRail(kind)) {
        AddLightTube(builder, kind, size);
        if (kind != BlockKind::LongBody) AddArrow(builder, kind == BlockKind::LongHead ? -1.6f : 1.6f);
    } else {
        AddPlate(builder, size, markHeight);
        const auto trim = BlockStyle::Of(set).trim;
        if (trim && detail != Detail::Far) trim(builder, {.kind = kind, .size = size, .detail = detail});
    }
    return InBlockSpace(kind, builder);
}

MeshData HitMarks(BlockKind kind, BlockSet set) {
    // Detail and set can stay at their defaults, because Marks uses neither for these kinds. Its
    // mesh is already in block space and must not be shrunk again.
    if (kind == BlockKind::TrapBlock || kind == BlockKind::MoveWall || IsRail(kind)) return Marks(kind);
    MeshBuilder builder;
    AddHitFrame(builder, kind, set, 0.13f);
    AddPlate(builder, WorldSize(kind), 0.03f);
    return InBlockSpace(kind, builder);
}

MeshData SpentMarks(BlockKind kind, BlockSet set) {
    if (kind == BlockKind::TrapBlock || kind == BlockKind::MoveWall) return Marks(kind);
    MeshBuilder builder;
    // Rails part from HitMarks here: they keep only lines at their sides, without the light tube.
    IsRail(kind) ? AddSides(builder, WorldSize(kind)) : AddHitFrame(builder, kind, set, 0.09f);
    return InBlockSpace(kind, builder);
}

Look BodyLook(BlockKind kind, BlockState state, BlockSet set) {
    const BlockStyle& style = BlockStyle::Of(set);
    const Paint colour = BodyColour(kind, state);
    // A trap at rest doesn't count as resting, so it stays rose instead of taking the set's base
    // colour. It is the one case that gets the weaker mix of 0.06 below.
    const bool isResting = state == BlockState::Rest && kind != BlockKind::TrapBlock;
    return {.base = (isResting ? style.base : colour) * 0.95f,
            .glow = isResting ? style.glow : Mix(colour, Colours::white, state == BlockState::Rest ? 0.06f : 0.12f),
            .rim = style.rim,
            .shine = style.shine,
            .fog = 0.55f,
            .hasNeutralLight = true};
}

Look MarksLook(BlockKind kind, BlockState state, BlockSet set) {
    Paint light = state == BlockState::Rest ? BlockStyle::Of(set).light : Mix(Role::Block, Colours::white, 0.25f);
    // Traps are tested before Perfect, in the same order as in BodyColour, so that marks and body
    // agree.
    if (kind == BlockKind::TrapBlock)
        light = Mix(Colours::rose, Colours::white, 0.72f);
    else if (state == BlockState::Perfect)
        light = Mix(Colours::gold, Colours::white, 0.72f);
    return {.base = light, .glow = light, .rim = 0, .fog = 0.55f, .hasNeutralLight = true};
}

Paint RoadLight(BlockKind kind, BlockState state) { return BodyColour(kind, state); }

} // namespace Blocks
