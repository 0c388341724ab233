#pragma once
#include "engine/base/Names.h"
#include "engine/render/DrawList.h"
#include "world/ColourSchemes.h"
#include "world/shapes/Blocks.h"

/// One block on the road: when it came, when the ball came down on it, and how it looks because of that.
struct blockBody {
    static constexpr double never = 1e30;
    static constexpr float sinkSeconds = 0.22f; ///< from gold to a thin frame: the eye belongs to the next one

    BlockKind kind = BlockKind::DefaultBlock;
    vec3 place{0}, turn{0}; ///< now
    vec3 size{1};           ///< besides that of its kind

    // in game time
    double laid = 0;
    double hit = never;     ///< it goes down and up again
    double held = 0;        ///< until then it stays down: rails
    double sinks = never;   ///< it fades from gold to its frame, once the ball has left it
    double leaving = never; ///< it fades

    bool perfect = false;
    float near = 0; ///< 1: the ball comes to it next

    /// A landing. Only perfect ones change the colour, all others let it fade away.
    void Press(double now, bool isPerfect);

    struct Pose {
        float height = 0, alpha = 1;
        BlockState state = BlockState::Rest;
        bool landed = false; ///< `HitObj` replaces the marks
        float sunk = 0;      ///< how far its body has faded, 0 to 1
    };
    Pose At(double now) const;
};

/// The meshes and surfaces of all blocks, made once for a level.
class BlockLooks {
public:
    explicit BlockLooks(ColourSchemes& colours, BlockSet set = BlockSet::Classic);

    void Draw(DrawList& list, const blockBody& block, double now, Detail detail) const;

private:
    using Meshes = std::vector<std::unique_ptr<const Mesh>>;
    struct Surfaces {
        std::shared_ptr<Material> body, marks;
    };
    static constexpr size_t kinds =
        size_t(std::ranges::find(Names::table<BlockKind>, "") - Names::table<BlockKind>.begin());
    static bool IsDanger(BlockKind kind) { return kind == BlockKind::TrapBlock; }

    const ColourSchemes& colours;
    std::array<std::array<Meshes, 3>, kinds> bodies; ///< of a kind in each state, by detail
    std::array<Meshes, kinds> marks;                 ///< of a kind at rest, by detail
    std::array<std::unique_ptr<const Mesh>, kinds> hitMarks, spentMarks;
    std::array<std::array<Surfaces, 3>, 2> surfaces;
};
