#pragma once
#include "engine/render/DrawList.h"
#include "world/ColourSchemes.h"
#include "world/shapes/Items.h"

/// What stands on blocks, ready to be drawn.
class RoadItems {
public:
    explicit RoadItems(ColourSchemes& colours);

    /// `place` is the item's own middle; `size` shrinks it together with its light.
    void Draw(DrawList& list, Item item, vec3 place, float size = 1, float turn = 0) const;

    /// A number made of light; `place` is its middle.
    void Write(DrawList& list, std::string_view text, vec3 place, float size) const;

    static vec3 LightOf(Item item);
    /// What a road of this mode gives: the same as its bar shows.
    static Item PrizeOf(int mode);

private:
    struct Shown {
        std::unique_ptr<const Mesh> mesh;
        std::shared_ptr<Material> surface;
    };
    std::array<Shown, 9> items;
    std::vector<std::unique_ptr<const Mesh>> glyphs, outlines;
    std::shared_ptr<Material> ink, dark;
};
