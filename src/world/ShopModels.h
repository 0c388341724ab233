#pragma once
#include "engine/render/Renderer.h"
#include "world/shapes/Blocks.h"

/// Shows a block in a window. Every few seconds it looks as if a ball had landed on it.
///
///     { "is": "BlockModel", "blocks": "piano", "scale": 44 }
class BlockModel final : public Renderer {
public:
    BlockSet blocks = BlockSet::Classic;
    BlockKind kind = BlockKind::DefaultBlock;
    int hue = 0;     ///< which block colour to show, 0 to 2
    float every = 3; ///< seconds between two landings, or 0 for none
    FIELDS_OF(Renderer, blocks, kind, hue, every)

    void Append(DrawList& list, const View& view) override;
};

/// Shows a ball on a small road that fills its rectangle. Blocks come from the horizon at the top and leave at the
/// bottom.
///
///     { "is": "RoadModel", "blocks": "cloud", "ball": "fox", "top": 512, "height": 600 }
class RoadModel final : public Renderer {
public:
    BlockSet blocks = BlockSet::Classic;
    int hue = 0;
    std::string ball = "pearl";
    std::string wears;
    FIELDS_OF(Renderer, blocks, hue, ball, wears)

    void Append(DrawList& list, const View& view) override;
};

/// Shows a pile of diamonds or revive coins, or a single diamond.
///
///     { "is": "TreasureModel", "treasure": "diamonds-large", "scale": 80 }
class TreasureModel final : public Renderer {
public:
    std::string treasure = "diamonds-small";
    FIELDS_OF(Renderer, treasure)

    void Append(DrawList& list, const View& view) override;

private:
    std::string shownTreasure;
    std::shared_ptr<const Mesh> mesh;
};
