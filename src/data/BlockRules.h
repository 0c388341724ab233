#pragma once

/// The block that a note lays on the road; the numbers stand in the column `IsHit` of a chart.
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

/// What a block looks like: world/shapes/Blocks.cpp has a body and marks for each.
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

/// What a block is. Whatever a row does not say is as on a plain block.
///
/// A new kind is a number above, a row here and, if it looks like none of the others, a BlockKind with its size and
/// drawing. By which word an arrangement lays it stands in assets/charts/blocks.tsv.
struct BlockRules {
    BlockType type = BlockType::Default;
    BlockKind look = BlockKind::DefaultBlock;
    float reach = 1.8f;  ///< how far beside its middle the ball still lands, in widths of a plain block
    int pays = 1;        ///< times the points of a plain one
    int inOwnSongs = 0;  ///< up to so many lie among the plain blocks of a song that the player brings
    bool isGap = false;  ///< no block at all
    bool isRail = false; ///< head, body or tail of one
    bool isCentred = false;
    bool isAccent = false;      ///< the scenery swells with the landing
    bool beginsSection = false; ///< the world takes other colours
    bool carries = false;       ///< holds the ball until the next block
    bool hasDiamonds = false;
    bool hasTraps = false;  ///< as its note tells: on the left, on the right or on both sides
    bool takesItems = true; ///< an arrow for beginners, a ball to be found
    bool takesFlag = true;  ///< of the furthest landing so far
};

inline constexpr BlockRules blockRules[] = {
    {.type = BlockType::Default},
    {.type = BlockType::Gap, .isGap = true},
    {.type = BlockType::WideGap, .isGap = true},
    {.type = BlockType::Half, .look = BlockKind::HalfBlock, .takesItems = false},
    {.type = BlockType::SmallLong, .look = BlockKind::SmallLongBlock, .isAccent = true, .takesItems = false},
    {.type = BlockType::Long, .look = BlockKind::LongBlock, .reach = 4, .isAccent = true, .beginsSection = true},
    {.type = BlockType::LongDiamonds,
     .look = BlockKind::LongBlock,
     .reach = 4,
     .beginsSection = true,
     .hasDiamonds = true,
     .takesItems = false},
    {.type = BlockType::Sliding, .inOwnSongs = 4, .takesItems = false},
    {.type = BlockType::Tilted, .takesItems = false, .takesFlag = false},
    {.type = BlockType::SideTraps, .hasTraps = true},
    {.type = BlockType::Trap, .look = BlockKind::TrapBlock, .hasTraps = true},
    {.type = BlockType::LongHead, .look = BlockKind::LongHead, .isRail = true, .carries = true, .takesItems = false},
    {.type = BlockType::LongBody, .look = BlockKind::LongBody, .isRail = true, .carries = true, .takesItems = false},
    {.type = BlockType::LongTail, .look = BlockKind::LongTail, .isRail = true, .takesItems = false},
    {.type = BlockType::Carrier, .carries = true},
    {.type = BlockType::Wall, .look = BlockKind::MoveWall, .reach = 60, .isCentred = true, .takesItems = false},
    {.type = BlockType::Spiral, .isCentred = true, .takesItems = false, .takesFlag = false},
};

/// A number that no kind has is a plain block.
constexpr const BlockRules& RulesOf(BlockType type) {
    for (const auto& rules : blockRules)
        if (rules.type == type) return rules;
    return blockRules[0];
}
