#pragma once
#include "engine/render/Renderer.h"
#include "world/shapes/Blocks.h"

/// A block that stands somewhere to be looked at. From time to time it is landed on.
///
///     { "is": "BlockModel", "blocks": "piano", "scale": 44 }
class BlockModel final : public Renderer {
public:
    BlockSet blocks = BlockSet::Classic;
    BlockKind kind = BlockKind::DefaultBlock;
    int hue = 0;     ///< the road changes its colours in a level; this is one of them, from 0 on
    float every = 3; ///< seconds between two landings; 0: none
    FIELDS_OF(Renderer, blocks, kind, hue, every)

    void Append(DrawList& list, const View& view) override;
};

/// A small road that fills its rectangle: block after block comes from the horizon at its upper edge,
/// and the last one leaves it at the lower edge.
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

/// A heap of diamonds or revive coins.
///
///     { "is": "TreasureModel", "treasure": "diamonds-large", "scale": 80 }
class TreasureModel final : public Renderer {
public:
    std::string treasure = "diamonds-small";
    FIELDS_OF(Renderer, treasure)

    void Append(DrawList& list, const View& view) override;

private:
    std::string shown;
    std::shared_ptr<const Mesh> mesh;
};
