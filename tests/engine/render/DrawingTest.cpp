/*
 * Draws small scenes into a hidden window and compares single pixels with the expected colours. A
 * test fills a DrawList, directly or through Painter or Glows, then Capture renders it with
 * `frame` into `picture`, from which At reads. World lists sort by depth, while Interface lists
 * keep the order in which things were added. The window is opened once for the suite, and `frame`
 * is new for each test, which may change it before capturing.
 */
#include "engine/render/Glows.h"
#include "engine/render/Painter.h"
#include "engine/render/Screen.h"

#include <gmock/gmock.h>

/// Draws images of 100 × 100 units without a window. A unit is a pixel.
class Drawing : public testing::Test {
protected:
    static void SetUpTestSuite() { ASSERT_TRUE(Screen::Open({.size = {100, 100}, .isHidden = true})); }

    void Capture(DrawList& list) {
        picture = Screen::Capture({100, 100}, [&] { list.Draw(frame); });
    }
    /// Returns the colour of the pixel that is `x` to the right of the centre and `y` above it.
    Colour At(int x, int y) const {
        // Rows count from the top and take 100 pixels of 4 bytes. At(0, 0) is column 50 of row 49,
        // which starts at byte 19,800. Valid coordinates run from -50 to 49.
        auto* pixel = &picture.pixels[size_t((49 - y) * 100 + 50 + x) * 4];
        return {float(pixel[0]) / 255, float(pixel[1]) / 255, float(pixel[2]) / 255, float(pixel[3]) / 255};
    }

    static MeshData Square(float size) {
        MeshData square;
        // The corners go round clockwise as seen by the viewer, and both triangles keep that
        // direction, so the same side of each is the front. `size` is the full width: 40 reaches
        // from -20 to 20.
        for (vec2 corner : {vec2(-1, -1), vec2(-1, 1), vec2(1, 1), vec2(1, -1)})
            square.vertices.push_back(
                {.place = vec3(corner * size / 2.0f, 0), .normal = {0, 0, -1}, .colour = vec4(1)});
        square.triangles = {0, 1, 2, 0, 2, 3};
        return square;
    }
    static mat4 At(vec3 place) {
        mat4 result(1);
        // The fourth column of the matrix holds the position.
        result[3] = vec4(place, 1);
        return result;
    }

    Frame frame = [] {
        Frame flat;
        flat.Flat({100, 100});
        return flat;
    }();
    Picture picture;
    static constexpr Colour red{1, 0, 0}, green{0, 1, 0}, blue{0, 0, 1}, black{0, 0, 0}, white{1, 1, 1};
};

MATCHER_P(Near, colour, "") {
    auto d = vec4(arg) - vec4(colour);
    *result_listener << "which is " << arg.Text();
    // Adds up the differences of red, green and blue, which may reach about 7 of 255 steps in
    // total. Alpha is not compared.
    return std::abs(d.x) + std::abs(d.y) + std::abs(d.z) < 0.03f;
}

TEST_F(Drawing, NearObjectsHideFarOnesInAnyOrder) {
    const Mesh square(Square(40));
    const Material material("solid");
    DrawList list;
    // The middle one is added first, then the farthest, then the nearest, so neither drawing in
    // this order nor in reverse would be right. Smaller z is nearer, and at (10, 10) all three
    // overlap.
    list.Add({.mesh = &square, .material = &material, .place = At({0, 0, 5}), .colour = red});
    list.Add({.mesh = &square, .material = &material, .place = At({20, 0, 9}), .colour = green});
    list.Add({.mesh = &square, .material = &material, .place = At({0, 20, 1}), .colour = blue});
    // Drops the cost counted so far, so that the check below sees this capture alone.
    DrawCost::Take();
    Capture(list);
    EXPECT_THAT(At(-10, -10), Near(red));
    EXPECT_THAT(At(30, -10), Near(green));
    EXPECT_THAT(At(10, 10), Near(blue));
    EXPECT_EQ(1, DrawCost::Take().calls) << "equal objects share a draw call";
}

TEST_F(Drawing, TransparentObjectsShowWhatIsBehindThem) {
    const Mesh square(Square(40));
    const Material material("solid");
    DrawList list;
    // The transparent square is nearest but added first. It has to be drawn after the green one,
    // or there would be nothing to mix with at (10, 0). At (-10, 0) it lies over black and shows
    // half its blue.
    list.Add({.mesh = &square, .material = &material, .colour = Colour{0, 0, 1, 0.5f}});
    list.Add({.mesh = &square, .material = &material, .place = At({20, 0, 9}), .colour = green});
    Capture(list);
    EXPECT_THAT(At(10, 0), Near(Colour{0, 0.5f, 0.5f}));
    EXPECT_THAT(At(-10, 0), Near(Colour{0, 0, 0.5f}));
}

TEST_F(Drawing, MirroredObjectsStillShowTheirFront) {
    const Mesh square(Square(40));
    const Material material("solid");
    DrawList list;
    mat4 mirrored(1);
    // Flipping one axis reverses the direction of the triangles. Unless the choice of the front
    // side is reversed as well, the square would be hidden as a back side.
    mirrored[1][1] = -1;
    list.Add({.mesh = &square, .material = &material, .place = mirrored, .colour = red});
    Capture(list);
    EXPECT_THAT(At(0, 0), Near(red));
}

TEST_F(Drawing, GlowsAddTheirLight) {
    const Mesh square(Square(40));
    const Material material("solid");
    DrawList list;
    // The glow is added before the square behind it, yet has to brighten it. Its green fades from
    // the centre to the rim at 20, with a quarter left halfway, while red stays at full strength.
    Glows::Disc(list, {0, 0, -1}, {20, 0, 0}, {0, 20, 0}, {0, 1, 0});
    list.Add({.mesh = &square, .material = &material, .colour = red});
    Capture(list);
    EXPECT_THAT(At(0, 0), Near(Colour{1, 0.95f, 0}));
    EXPECT_THAT(At(0, 10), Near(Colour{1, 0.25f, 0}));
}

TEST_F(Drawing, TheInterfaceKeepsItsOrderAndClipping) {
    const Mesh square(Square(40));
    const Material material("solid");
    const Texture halves(Picture{{1, 2}, {255, 0, 0, 255, 0, 0, 255, 255}}, Texture::Hard); // red above blue
    DrawList list(DrawList::Interface);
    Painter painter(list, 1);
    painter.Box({-50, -50}, {50, 50}, {.top = white, .bottom = white});
    list.Clip({-50, -50}, {0, 50});
    painter.Image({-20, -20}, {20, 20}, halves);
    // The clip stays in force until it is replaced, and the old one would cut off the models,
    // which lie on the right.
    list.Clip({-50, -50}, {50, 50});
    // Depth counts within one model only. At (40, 40) the black square lies farther away than the
    // green one but belongs to a later model, so it wins. The red box comes last and covers both.
    list.StartModel();
    list.Add({.mesh = &square, .material = &material, .place = At({25, 25, -100}), .colour = green});
    list.StartModel();
    list.Add({.mesh = &square, .material = &material, .place = At({40, 40, 100}), .colour = black});
    painter.Box({30, 30}, {34, 34}, {.top = red, .bottom = red});
    Capture(list);
    EXPECT_THAT(At(-10, 10), Near(red));
    EXPECT_THAT(At(-10, -10), Near(blue));
    EXPECT_THAT(At(4, -10), Near(white)) << "the image is clipped on the right";
    EXPECT_THAT(At(10, 10), Near(green));
    EXPECT_THAT(At(40, 40), Near(black)) << "the later model covers the nearer one";
    EXPECT_THAT(At(32, 32), Near(red));
}

TEST_F(Drawing, ClippedEdgesCanFadeOut) {
    DrawList list(DrawList::Interface);
    Painter painter(list, 1);
    painter.Box({-50, -50}, {50, 50}, {.top = white, .bottom = white});
    // The last argument gives the fade at the lower and upper edge. From 40 down to 20 the black
    // box gets denser: the pixel at 30 has its centre at 30.5, where it covers (40 - 30.5) / 20 =
    // 0.475 and leaves 0.525 of the white.
    list.Clip({-50, -40}, {50, 40}, {0, 20});
    painter.Box({-50, -50}, {50, 50}, {.top = black, .bottom = black});
    Capture(list);
    EXPECT_THAT(At(0, 45), Near(white));
    EXPECT_THAT(At(0, 30), Near(Colour{0.525f, 0.525f, 0.525f}));
    EXPECT_THAT(At(0, 15), Near(black));
    EXPECT_THAT(At(0, -38), Near(black)) << "the lower edge is hard";
}

TEST_F(Drawing, BoxesHaveRoundedCornersAndAnOutline) {
    DrawList list(DrawList::Interface);
    Painter painter(list, 2);
    // The radius is half the height, so both ends are half circles. The gradient spans the full
    // height including the outline: at 14.5 the share of red is (14.5 + 20) / 40 = 0.86.
    painter.Box({-40, -20}, {40, 20}, {.radius = 20, .top = red, .bottom = blue, .edge = 4, .edgeColour = white});
    Capture(list);
    EXPECT_THAT(At(-38, 17), Near(black)) << "outside the rounded corner";
    EXPECT_THAT(At(-39, 0), Near(white));
    EXPECT_THAT(At(0, 18), Near(white));
    EXPECT_THAT(At(0, 14), Near(Colour{0.86f, 0, 0.14f}));
    EXPECT_THAT(At(-32, -1), Near(Colour{0.49f, 0, 0.51f}));
}

TEST_F(Drawing, AWorldAtLowResolutionFillsTheScreen) {
    const Mesh square(Square(40));
    const Material material("solid");
    DrawList list;
    list.Add({.mesh = &square, .material = &material, .colour = red});
    // The world is drawn at 60 × 60 pixels and enlarged. The probes keep about 2 pixels away from
    // the square's edge at 20, since enlarging may blur it. The one at (48, 48) shows that the
    // background reaches the corner.
    frame.scale = 0.6f;
    frame.background = blue;
    Capture(list);
    EXPECT_THAT(At(18, 18), Near(red));
    EXPECT_THAT(At(22, 22), Near(blue));
    EXPECT_THAT(At(48, 48), Near(blue));
}

TEST_F(Drawing, UnknownNamesAndEmptySizesAreHarmless) {
    Material material("no such shader");
    // Setting a value on a material whose shader doesn't exist has no effect, so the square is
    // white and not red.
    material.Set("colour", red);
    const Mesh square(Square(40));
    DrawList list;
    list.Add({.mesh = &square, .material = &material});
    Capture(list);
    EXPECT_THAT(At(0, 0), Near(white)) << "drawn in plain white";
    EXPECT_TRUE(Screen::Capture({0, 100}, [&] { list.Draw(frame); }).pixels.empty());
}
