#pragma once
#include "data/SongTable.h"
#include "engine/render/DrawList.h"
#include "world/ColourSchemes.h"
#include "world/shapes/Items.h"

/// The items on blocks, ready to draw.
class RoadItems {
public:
    explicit RoadItems(ColourSchemes& colours);

    /// `place` is the centre of the item, or the foot of a flag. `size` also scales its light. `turn` is in degrees.
    void Draw(DrawList& list, Item item, vec3 place, float size = 1, float turn = 0) const;

    /// Draws bright text made of `Glyphs`, centred at `place`.
    void Write(DrawList& list, std::string_view text, vec3 place, float size) const;

    static vec3 LightOf(Item item);
    /// Returns the prize of a mode: a star, a crown or a cup.
    static Item PrizeOf(SongData::Mode mode);

private:
    struct Shown {
        std::unique_ptr<const Mesh> mesh;
        std::shared_ptr<Material> surface;
    };
    std::array<Shown, itemCount> items;
    std::vector<std::unique_ptr<const Mesh>> glyphs, outlines;
    std::shared_ptr<Material> letterSurface, outlineSurface;
};
