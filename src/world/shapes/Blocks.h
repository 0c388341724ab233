#pragma once
#include "data/BlockRules.h"
#include "level/Road.h"
#include "world/shapes/Look.h"
#include "world/shapes/Shape.h"

enum class BlockState { Rest, Pressed, Perfect };

/// The block sets that players can choose, in the order of assets/tables/blocks.txt. Its column `Info` has their names.
enum class BlockSet { Classic, Jetty, Tape, Piano, Lantern, Glass, Cloud, Stars };

/// How detailed a block is: `Near` up to 14 units ahead of the ball, `Middle` up to 45, `Far` beyond that.
enum class Detail { Near, Middle, Far };

/// The meshes and looks of blocks. The top of a block is at y 0; rails are slightly lower, and walls higher. To draw a
/// mesh, stretch it by `StretchOf`.
namespace Blocks {

constexpr float plateReach = 1; ///< units from the middle of a block to the side of its glowing plate

/// Returns the classic set if no other has this name.
BlockSet SetNamed(std::string_view name);

/// Returns the size of a block on the road, in units.
vec3 WorldSize(BlockKind kind);
/// Returns how much a mesh has to be stretched along each axis to get its `WorldSize`.
vec3 StretchOf(BlockKind kind);

MeshData Body(BlockKind kind, BlockState state = BlockState::Rest, Detail detail = Detail::Near,
              BlockSet set = BlockSet::Classic);
/// Returns the glowing marks on a block before a landing, such as its plate and trim.
MeshData Marks(BlockKind kind, Detail detail = Detail::Near, BlockSet set = BlockSet::Classic);
/// Returns the plate and frame of a block after a landing. Traps, walls and rails keep their marks.
MeshData HitMarks(BlockKind kind, BlockSet set = BlockSet::Classic);
/// Returns the frame that is left once the body of a block has faded. Traps and walls keep their marks.
MeshData SpentMarks(BlockKind kind, BlockSet set);

Look BodyLook(BlockKind kind, BlockState state, BlockSet set = BlockSet::Classic);
Look MarksLook(BlockKind kind, BlockState state, BlockSet set = BlockSet::Classic);
/// Returns the colour of the light that a block casts on the road below it.
Paint RoadLight(BlockKind kind, BlockState state);

} // namespace Blocks
