/*
 * Samples a UI gradient at single points and mixes pairs of colours, then compares the result with
 * fixed numbers. The first test reuses one effect, so each case sets shape, angle and offset anew.
 * The second calls the static Blended, which needs no effect.
 */
#include "engine/ui/MeshEffects.h"

#include <gtest/gtest.h>

TEST(UIGradient, EachShapeSpreadsTheColoursItsOwnWay) {
    UIGradient effect;
    // Black at 0 and white at 1 make red equal to the position along the gradient, so the expected
    // values can be read as positions.
    effect.gradient.colours = {{0, {0, 0, 0}}, {1, {1, 1, 1}}};
    // Only the first corner has red, so red shows its share: 1 at (0, 1), half at (0.5, 1) and
    // none at (1, 0).
    effect.corners = {Colour{1, 0, 0}, {0, 1, 0}, {0, 0, 1}, {0, 0, 0}};
    using enum UIGradient::Shape;
    const struct {
        UIGradient::Shape shape;
        float angle, offset;
        vec2 place;
        float red;
    } cases[] = {{Horizontal, 0, 0, {0.25f, 1}, 0.25f},
                 {Horizontal, 0, 0.5f, {0.25f, 1}, 0},
                 {Vertical, 0, 0, {0, 0.75f}, 0.75f},
                 {Angle, 0, 0, {0.2f, 0.75f}, 0.75f},
                 {Angle, 90, 0, {0.25f, 1}, 0.25f},
                 {Radial, 0, 0, {0.5f, 0.5f}, 0},
                 {Radial, 0, 0, {1, 0.5f}, 1},
                 {Diamond, 0, 0, {0.75f, 0.75f}, 1},
                 {Corners, 0, 0, {0, 1}, 1},
                 {Corners, 0, 0, {0.5f, 1}, 0.5f},
                 {Corners, 0, 0, {1, 0}, 0}};
    for (const auto& one : cases) {
        effect.shape = one.shape;
        effect.angle = one.angle;
        effect.offset = one.offset;
        EXPECT_NEAR(one.red, effect.At(one.place).r, 1e-4f) << one.shape << " at " << one.place.x << ' ' << one.place.y;
    }
}

TEST(UIGradient, MixesWithTheColourBelow) {
    const Colour below{0.5f, 1, 0.25f}, own{0.5f, 0.25f, 1};
    EXPECT_EQ(own, UIGradient::Blended(below, own, UIGradient::Override));
    EXPECT_EQ((Colour{1, 1, 1, 1}), UIGradient::Blended(below, own, UIGradient::Add));
    EXPECT_EQ((Colour{0.25f, 0.25f, 0.25f, 1}), UIGradient::Blended(below, own, UIGradient::Multiply));

    using enum UIGradient::Blend;
    // Screen gives 1 - 0.5 * 0.5 = 0.75. ColorDodge with own 1 and ColorBurn with own 0 would
    // divide by zero, so both are expected to return the colour below, 0.25.
    const struct {
        UIGradient::Blend how;
        float below, own, mixed;
    } cases[] = {
        {Screen, 0.5f, 0.5f, 0.75f},        {Overlay, 0.25f, 0.75f, 0.3735f},   {Overlay, 0.75f, 0.25f, 0.6265f},
        {HardLight, 0.25f, 0.75f, 0.6265f}, {SoftLight, 0.25f, 0.75f, 0.3745f}, {VividLight, 0.5f, 0.75f, 1},
        {VividLight, 0.75f, 0.25f, 0.5f},   {ColorDodge, 0.25f, 0.5f, 0.5f},    {ColorDodge, 0.25f, 1, 0.25f},
        {ColorBurn, 0.75f, 0.5f, 0.5f},     {ColorBurn, 0.25f, 0, 0.25f},       {LinearBurn, 0.75f, 0.5f, 0.25f}};
    for (const auto& one : cases)
        EXPECT_NEAR(one.mixed, UIGradient::Blended({one.below, 0, 0}, {one.own, 0, 0}, one.how).r, 1e-3f) << one.how;
}
