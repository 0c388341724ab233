#pragma once
#include "world/shapes/Blocks.h"
#include "world/shapes/MeshBuilder.h"

/// A block as a set sees it: a slab whose top lies at y 0. Walls are slabs that stand.
struct BlockPiece {
    BlockKind kind;
    vec3 size;
    Detail detail = Detail::Near;
    bool lit = false; ///< its colour says something now: gold, rose or white must be read, so no part of it is dark

    float foot = 0.34f; ///< how dark it gets at the foot, and in which hue
    vec3 footHue{0.9f, 0.95f, 1.25f};

    bool near() const { return detail == Detail::Near; }
    int steps() const { return detail == Detail::Near ? 2 : detail == Detail::Middle ? 1 : 0; }
    /// Bright above, darker towards the foot. `share` is what a dark part keeps of it.
    vec4 Light(float height, bool side, float share = 1) const;
};

/// How a set is built. Size, light plate and the meaning of colours are the same in all of them.
struct BlockStyle {
    using Build = void (*)(MeshBuilder&, const BlockPiece&);
    Build body;
    Build trim = nullptr; ///< lies beside the plate and shines like it
    Build hit = nullptr;  ///< takes its place after a landing; unset: a frame
    Paint base = Role::Block, glow = Mix(Role::Block, Colours::white, 0.06f); ///< at rest
    Paint light = Mix(Role::Block, Colours::white, 0.42f);                    ///< of plate and trim
    float rim = 0.35f, shine = 0;

    static const BlockStyle& Of(BlockSet set);
};
