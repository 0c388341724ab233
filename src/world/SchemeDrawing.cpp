/*
 * Turns looks and glows, whose colours depend on a scheme, into material values and quads for a
 * draw list. Glows are first moved into the world by their piece's transform and then drawn
 * according to their shape. Flat shapes and ball shadows use the same shader, and pass it their
 * outline through the second value of each corner. Apart from their two static materials, nothing
 * is kept between calls.
 */
#include "world/SchemeDrawing.h"

#include "engine/render/Glows.h"
#include "world/shapes/Balls.h"
#include "world/shapes/RoadLines.h"
#include "world/shapes/Scenery.h"

void SchemeDrawing::Apply(Material& material, const Look& look, const Scheme& scheme) {
    material.Set("colour", vec4(look.base.In(scheme), look.alpha));
    material.Set("glow", look.glow.In(scheme));
    material.Set("rim", look.rim);
    material.Set("shine", look.shine);
    material.Set("fogShare", look.fog);
    material.Set("ownLit", look.hasNeutralLight ? 1.0f : 0.0f);
    // An opaque look leaves `blend` as it is, so a material that has once been see-through goes on
    // blending.
    if (look.alpha < 1) material.blend = Material::Over;
}

namespace {

void AddCurtain(DrawList& list, vec3 middle, vec3 right, vec3 up, vec3 colour, const Glow& glow) {
    struct Row {
        float height, light;
    };
    // Heights run from -1 at the bottom to 1 at the top. The light is strongest 30 percent of the
    // way up and zero at both ends, so the curtain has no hard border there.
    constexpr Row rows[] = {{-1, 0}, {-0.4f, 1}, {0.1f, 0.4f}, {1, 0}};
    const auto corner = [&](const Row& row, float side) {
        const float light = row.light * (side < 0 ? glow.ends.x : glow.ends.y);
        return Corner{middle + right * side + up * row.height, vec4(0, 0, 0, 1), vec4(colour * light, glow.fog)};
    };
    // Starts at 1, because each quad joins a row to the one before it: four rows give three quads.
    for (size_t i = 1; i < std::size(rows); ++i)
        list.AddQuads(
            Glows::Light(), nullptr,
            std::array{corner(rows[i - 1], -1), corner(rows[i - 1], 1), corner(rows[i], 1), corner(rows[i], -1)});
}

} // namespace

void SchemeDrawing::Add(DrawList& list, const Glow& glow, const Scheme& scheme, const mat4& place, float strength) {
    // The 1 lets the piece's position move the middle. The 0 keeps it out of both arms, which are
    // only turned and scaled.
    const vec3 middle(place * vec4(glow.place, 1)), right(place * vec4(glow.right, 0)), up(place * vec4(glow.up, 0));
    const vec3 colour = glow.colour.In(scheme) * (glow.strength * strength);
    switch (glow.shape) {
    case GlowShape::Disc: return Glows::Disc(list, middle, right, up, colour, glow.fog);
    case GlowShape::Plate: return Glows::Plate(list, middle, right, up, colour, glow.fog);
    case GlowShape::Ring: return Glows::Ring(list, middle, right, up, colour, glow.fog);
    case GlowShape::Beam: return Glows::Beam(list, middle, right, up, colour, glow.fog);
    case GlowShape::Curtain: return AddCurtain(list, middle, right, up, colour, glow);
    }
}

void SchemeDrawing::AddOnRoad(DrawList& list, vec3 place, vec2 radius, vec3 colour) {
    // Cuts the light instead of squeezing it. The corners below keep their true position within
    // the light: if the road ends halfway between centre and rim, the corner there gets 0.5 and
    // not 1.
    const float left = std::max(place.x - radius.x, -RoadLines::halfWidth),
                right = std::min(place.x + radius.x, RoadLines::halfWidth);
    if (left >= right) return;
    const auto corner = [&](float x, float side) {
        return Corner{{x, roadHeight + 0.06f, place.z + side * radius.y},
                      {(x - place.x) / radius.x, side, 0, 1},
                      vec4(colour, Glows::usualFog)};
    };
    list.AddQuads(Glows::Light(), nullptr,
                  std::array{corner(left, -1), corner(right, -1), corner(right, 1), corner(left, 1)});
}

void SchemeDrawing::AddFlatShape(DrawList& list, vec3 middle, vec3 right, vec3 up, vec4 colour, float hole,
                                 float sharpness) {
    static const Material paper = [] {
        Material material("box");
        material.blend = Material::Over;
        material.order = Material::Fading + 2;
        return material;
    }();
    // A sharpness of 1 gives a reach of 1.5, a sharpness of 10 only 1.05. It must not be 0.
    const float reach = 1 + 0.5f / sharpness;               // leaves room for the soft edge outside the shape
    // The middle of the line between hole and rim: a hole of 0.5 gives 0.75.
    const float lineRadius = hole > 0 ? (1 + hole) / 2 : 0; // the shader draws a ring as a thick line
    const auto corner = [&](float x, float y) {
        return Corner{middle + right * x + up * y, {x, y, lineRadius, sharpness}, colour};
    };
    list.AddQuads(
        paper, nullptr,
        std::array{corner(-reach, -reach), corner(reach, -reach), corner(reach, reach), corner(-reach, reach)});
}

void SchemeDrawing::AddShadow(DrawList& list, const BlockTop& top, vec3 ball) {
    static const Material shadow = [] {
        Material material("box");
        material.blend = Material::Over;
        material.order = Material::Fading + 1; // on top of all blocks
        return material;
    }();
    // A ball below the top counts as lying on it. The shadow widens by 12 percent of the ball's
    // radius per unit of height.
    const float height = std::max(0.0f, ball.y - top.middle.y), radius = Balls::radius * (1 + 0.12f * height);
    // The overlap of the shadow's square with the block's top, so that no shadow hangs over the
    // edge. It is empty when the ball is beside the block.
    const vec2 low = max(vec2(ball.x, ball.z) - radius, vec2(top.middle.x, top.middle.z) - top.halfSize),
               high = min(vec2(ball.x, ball.z) + radius, vec2(top.middle.x, top.middle.z) + top.halfSize);
    if (low.x >= high.x || low.y >= high.y) return;
    // The rim of the shadow gets 2, which is just the reach that AddFlatShape computes for a
    // sharpness of 0.5. The opacity is 0.5 on the block and about 0.29 at a height of 2.
    const auto corner = [&](float x, float z) {
        // the shadow fades all the way from its centre to its edge
        const vec2 uv = (vec2(x, z) - vec2(ball.x, ball.z)) * (2 / radius);
        return Corner{{x, top.middle.y + 0.05f, z}, {uv, 0, 0.5f}, {0, 0, 0.08f, 0.5f / (1 + 0.35f * height)}};
    };
    list.AddQuads(
        shadow, nullptr,
        std::array{corner(low.x, low.y), corner(high.x, low.y), corner(high.x, high.y), corner(low.x, high.y)});
}
