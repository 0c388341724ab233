#pragma once

/// The kind of block that a note puts on the road. Charts hold these numbers in the column `IsHit`.
enum class BlockType {
    Default = 0,
    Gap = 1,
    Spiral = 2,
    Long = 3,
    Sliding = 4,
    Tilted = 5,
    LongDiamonds = 6,
    SideTraps = 7,
    Trap = 8,
    LongHead = 9,
    LongBody = 10,
    LongTail = 11,
    Carrier = 12,
    Wall = 13,
    WideGap = 14,
    Half = 16,
    SmallLong = 17,
};

/// The look of a block, drawn by world/shapes/Blocks.cpp.
enum class BlockKind {
    DefaultBlock,
    HalfBlock,
    SmallLongBlock,
    LongBlock,
    TrapBlock,
    MoveWall,
    LongHead,
    LongTail,
    LongBody
};

/// The rules for one kind of block. Whatever a row leaves out is the same as for a plain block.
///
/// A new kind needs a number above, a row here and, if it has a look of its own, a BlockKind with its size and drawing.
/// assets/charts/blocks.tsv lists the words for blocks in arrangements.
struct BlockRules {
    BlockType type = BlockType::Default;
    BlockKind look = BlockKind::DefaultBlock;
    float reach = 1.8f; ///< how far from its centre the ball can land, as a multiple of `Road::blockScale.x`
    int pointsFactor = 1;
    int maxInOwnSongs = 0;      ///< at most this many plain blocks in a player's own song turn into this kind
    bool isGap = false;         ///< no block at all
    bool isRail = false;        ///< head, body or tail of a rail
    bool isCentred = false;     ///< in the middle of the road, whatever `ChartNote::Line` says
    bool isAccent = false;      ///< the scenery pulses with the landing
    bool beginsSection = false; ///< the landing changes the world's colours
    bool holdsBall = false;     ///< carries the ball to the next block
    bool hasDiamonds = false;
    bool hasTraps = false;    ///< there are traps next to it (see `ChartNote::Gunbolt`), or it is a trap itself
    bool canCarryItem = true; ///< items are hidden balls, and arrows for beginners
    bool canCarryFlag = true; ///< the flag marks the furthest landing
};

inline constexpr BlockRules blockRules[] = {
    {.type = BlockType::Default},
    {.type = BlockType::Gap, .isGap = true},
    {.type = BlockType::WideGap, .isGap = true},
    {.type = BlockType::Half, .look = BlockKind::HalfBlock, .canCarryItem = false},
    {.type = BlockType::SmallLong, .look = BlockKind::SmallLongBlock, .isAccent = true, .canCarryItem = false},
    {.type = BlockType::Long, .look = BlockKind::LongBlock, .reach = 4, .isAccent = true, .beginsSection = true},
    {.type = BlockType::LongDiamonds,
     .look = BlockKind::LongBlock,
     .reach = 4,
     .beginsSection = true,
     .hasDiamonds = true,
     .canCarryItem = false},
    {.type = BlockType::Sliding, .maxInOwnSongs = 4, .canCarryItem = false},
    {.type = BlockType::Tilted, .canCarryItem = false, .canCarryFlag = false},
    {.type = BlockType::SideTraps, .hasTraps = true},
    {.type = BlockType::Trap, .look = BlockKind::TrapBlock, .hasTraps = true},
    {.type = BlockType::LongHead,
     .look = BlockKind::LongHead,
     .isRail = true,
     .holdsBall = true,
     .canCarryItem = false},
    {.type = BlockType::LongBody,
     .look = BlockKind::LongBody,
     .isRail = true,
     .holdsBall = true,
     .canCarryItem = false},
    {.type = BlockType::LongTail, .look = BlockKind::LongTail, .isRail = true, .canCarryItem = false},
    {.type = BlockType::Carrier, .holdsBall = true},
    {.type = BlockType::Wall, .look = BlockKind::MoveWall, .reach = 60, .isCentred = true, .canCarryItem = false},
    {.type = BlockType::Spiral, .isCentred = true, .canCarryItem = false, .canCarryFlag = false},
};

/// Returns the rules for a plain block if the type is unknown.
constexpr const BlockRules& RulesOf(BlockType type) {
    for (const auto& rules : blockRules)
        if (rules.type == type) return rules;
    return blockRules[0];
}
