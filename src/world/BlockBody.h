#pragma once
#include "engine/base/Names.h"
#include "engine/render/DrawList.h"
#include "world/ColourSchemes.h"
#include "world/shapes/Blocks.h"

/// A block on the road. Its look depends on when it appeared and when the ball landed on it.
struct BlockBody {
    static constexpr double never = 1e30;
    /// How long a block's body takes to fade to its frame. Short, so that players look at the next block.
    static constexpr float frameFadeSeconds = 0.22f;

    BlockKind kind = BlockKind::DefaultBlock;
    vec3 place{0}, turn{0}; ///< `turn` is in degrees
    vec3 size{1};           ///< multiplies the usual size of this kind of block

    // the times below are on the clock `Time::game`
    double laidAt = 0;
    double landedAt = never;
    double heldUntil = 0;          ///< when a rail comes back up
    double fadesToFrameAt = never; ///< when its body starts to fade, until only the frame is left
    double fadesAt = never;        ///< when the whole block starts to fade

    bool isPerfect = false;
    float nearness = 0; ///< 1 for the next block, less for the two after it, otherwise 0

    /// Presses the block down. After a perfect landing it turns gold and fades to its frame. After any other it fades
    /// completely.
    void Press(double now, bool wasPerfect);

    struct Pose {
        float height = 0, alpha = 1;
        BlockState state = BlockState::Rest;
        bool hasLanded = false; ///< the ball has landed on it, which changes its marks
        float faded = 0;        ///< how far its body has faded, 0 to 1
    };
    Pose At(double now) const;
};

/// The meshes and surfaces of all kinds of blocks in one set.
class BlockLooks {
public:
    explicit BlockLooks(ColourSchemes& colours, BlockSet set = BlockSet::Classic);

    void Draw(DrawList& list, const BlockBody& block, double now, Detail detail) const;

private:
    using Meshes = std::vector<std::unique_ptr<const Mesh>>;
    struct Surfaces {
        std::shared_ptr<Material> body, marks;
    };
    static constexpr size_t kindCount =
        size_t(std::ranges::find(Names::table<BlockKind>, "") - Names::table<BlockKind>.begin());
    static bool IsDangerous(BlockKind kind) { return kind == BlockKind::TrapBlock; }

    const ColourSchemes& colours;
    std::array<std::array<Meshes, 3>, kindCount> bodies;                     ///< by kind, state and detail
    std::array<Meshes, kindCount> marks;                                     ///< before a landing, by kind and detail
    std::array<std::unique_ptr<const Mesh>, kindCount> hitMarks, spentMarks; ///< after a landing, by kind
    std::array<std::array<Surfaces, 3>, 2> surfaces; ///< first for safe blocks, then for traps; both by state
};
