/*
 * Builds the meshes and surfaces of all items and glyphs once, then adds them to draw lists on
 * request. Items are found by their enum value and glyphs by their position in `Glyphs::all`, so
 * drawing creates no meshes. The lists get raw pointers, so this object has to outlive their use.
 */
#include "world/RoadItems.h"

#include "engine/render/Glows.h"
#include "world/shapes/Glyphs.h"
#include "world/shapes/MeshBuilder.h"

namespace {

/// The size of an item and the light around it.
struct Appearance {
    float size, lightRadius, lightStrength;
    vec3 light;
};

Appearance AppearanceOf(Item item) {
    switch (item) {
    case Item::Star:
    case Item::Crown:
    case Item::Cup: return {2, 4.4f, 0.95f, Colours::gold};
    case Item::SnowCap: return {2, 0, 0, Colours::white};
    case Item::Diamond: return {1.25f, 1.3f, 0.5f, Colours::diamond};
    case Item::HighPoint: return {1, 2, 0.4f, Colours::highPoint};
    case Item::RoundPoint: return {1, 2.3f, 0.45f, Colours::roundPoint};
    case Item::SideArrow: return {1, 0.9f, 0.4f, Colours::roundPoint};
    case Item::GuideArrow: return {1, 2.2f, 0.45f, Colours::roundPoint};
    }
    // A value without a case gets size 0 and no light.
    return {};
}

} // namespace

RoadItems::RoadItems(ColourSchemes& colours) {
    for (size_t i = 0; i < items.size(); ++i)
        items[i] = {std::make_unique<const Mesh>(Items::Mesh(Item(i))),
                    colours.Surface(Items::LookOf(Item(i)), ColourSchemes::Block)};
    // Both vectors follow the order of `Glyphs::all`, because Write uses one index for the two.
    for (const char glyph : Glyphs::all) {
        glyphs.push_back(std::make_unique<const Mesh>(Glyphs::Mesh(glyph)));
        outlines.push_back(std::make_unique<const Mesh>(Glyphs::Mesh(glyph, 0.26f)));
    }
    outlineSurface = colours.Surface({.base = vec3(0), .glow = Rgb(0x100E2E), .fog = 0}, ColourSchemes::Block);
    letterSurface = colours.Surface(
        {.base = Colours::white, .glow = Colours::white, .fog = 0.3f, .hasNeutralLight = true}, ColourSchemes::Block);
}

void RoadItems::Write(DrawList& list, std::string_view text, vec3 place, float size) const {
    // Starts at the left edge. Each glyph then moves the place by half its width before and after
    // drawing, so two glyphs of width 1 at size 1 land at -0.5 and 0.5 from the centre.
    place.x -= size * Glyphs::Width(text) / 2;
    for (const char& glyph : text) {
        const float half = size * Glyphs::Width({&glyph, 1}) / 2;
        place.x += half;
        const size_t which = Glyphs::all.find(glyph);
        // An unknown character draws nothing, but the place still moves on by its width.
        if (which != Glyphs::all.npos) {
            list.Add({.mesh = glyphs[which].get(),
                      .material = letterSurface.get(),
                      .place = At(place, vec3(0), vec3(size))});
            // The outline lies further along z than the letter, so that only its wider rim shows
            // around it.
            const vec3 behind = place + vec3(0, 0, 0.3f * size);
            list.Add({.mesh = outlines[which].get(),
                      .material = outlineSurface.get(),
                      .place = At(behind, vec3(0), vec3(size))});
        }
        place.x += half;
    }
}

vec3 RoadItems::LightOf(Item item) { return AppearanceOf(item).light; }

Item RoadItems::PrizeOf(SongData::Mode mode) {
    return mode == SongData::Endless ? Item::Cup : mode == SongData::Hard ? Item::Crown : Item::Star;
}

void RoadItems::Draw(DrawList& list, Item item, vec3 place, float size, float turn) const {
    if (size <= 0) return;
    const Shown& shown = items[size_t(item)];
    const Appearance appearance = AppearanceOf(item);
    list.Add({.mesh = shown.mesh.get(),
              .material = shown.surface.get(),
              .place = At(place, {0, turn, 0}, vec3(size * appearance.size))});
    // Size scales both the radius and the strength: a star at size 0.5 has a radius of 2.2 and a
    // strength of 0.475. A snow cap has radius 0 and adds no disc.
    const float lightRadius = size * appearance.lightRadius;
    if (lightRadius > 0)
        Glows::Disc(list, place + vec3(0, item == Item::HighPoint ? 1.8f : 0, 0.3f), {lightRadius, 0, 0},
                    {0, lightRadius, 0}, appearance.light * (appearance.lightStrength * size));
}
