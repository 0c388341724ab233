#pragma once
#include "world/shapes/Blocks.h"
#include "world/shapes/MeshBuilder.h"

/// The brightness and hue of a block at its foot.
struct BlockFoot {
    float brightness = 0.34f;
    vec3 hue{0.9f, 0.95f, 1.25f};
};

/// The block that a set has to build: a slab whose top is at y 0. Walls are built lying down and then set upright.
struct BlockPiece {
    BlockKind kind;
    vec3 size;
    Detail detail = Detail::Near;
    /// True if the colour of the block (gold, rose or white) tells the player something. Then no part may be dark.
    bool isBright = false;
    BlockFoot foot{};

    bool isNear() const { return detail == Detail::Near; }
    int steps() const { return detail == Detail::Near ? 2 : detail == Detail::Middle ? 1 : 0; }
    /// Returns the colour at a height from 0 (foot) to 1 (top). A `brightness` below 1 darkens a part of the block.
    vec4 Light(float height, bool isSide, float brightness = 1) const;
};

/// How a set builds and lights its blocks. Their size, their plate and the meaning of their colours are the same in
/// every set.
struct BlockStyle {
    using Build = void (*)(MeshBuilder&, const BlockPiece&);
    Build body;
    Build trim = nullptr; ///< decoration that glows like the plate
    Build hit = nullptr;  ///< the frame after a landing; nullptr for a plain one
    Paint base = Role::Block, glow = Mix(Role::Block, Colours::white, 0.06f); ///< colours before a landing
    Paint light = Mix(Role::Block, Colours::white, 0.42f);                    ///< plate and trim before a landing
    float rim = 0.35f, shine = 0;

    static const BlockStyle& Of(BlockSet set);
};
