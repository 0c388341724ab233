#pragma once
#include "data/BlockRules.h"
#include "level/Road.h"
#include "world/shapes/Look.h"
#include "world/shapes/Shape.h"

enum class BlockState { Rest, Pressed, Perfect };

/// What the road is made of, as the player chose. In the order of assets/tables/blocks.txt, named in its column `Info`.
enum class BlockSet { Classic, Jetty, Tape, Piano, Lantern, Glass, Cloud, Stars };

/// Fewer steps along the edges the further away: up to 14 ahead of the ball, up to 45, beyond.
enum class Detail { Near, Middle, Far };

/// The parts of a block. All stand in its own space: the root is stretched by Road::blockSize, the top lies at y 0.
namespace Blocks {

constexpr vec3 wallScale{0.52f, 3, 1}; ///< MoveWall's child is stretched once more
constexpr float perfectReach = 1;      ///< the light plate reaches this far to both sides

vec3 WorldSize(BlockKind kind);

MeshData Body(BlockKind kind, BlockState state = BlockState::Rest, Detail detail = Detail::Near,
              BlockSet set = BlockSet::Classic);
/// Plate, trim and arrows of a block at rest.
MeshData Marks(BlockKind kind, Detail detail = Detail::Near, BlockSet set = BlockSet::Classic);
/// What replaces the marks after a landing.
MeshData HitMarks(BlockKind kind, BlockSet set = BlockSet::Classic);
/// What is left of them when the block has sunk into the dark.
MeshData SpentMarks(BlockKind kind, BlockSet set);

Look BodyLook(BlockKind kind, BlockState state, BlockSet set = BlockSet::Classic);
Look MarksLook(BlockKind kind, BlockState state, BlockSet set = BlockSet::Classic);
/// The soft light on the road below.
Paint RoadLight(BlockKind kind, BlockState state);

} // namespace Blocks
