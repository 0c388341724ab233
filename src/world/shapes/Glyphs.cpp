/*
 * Builds solid, glowing digits and a few signs out of round tubes. StrokesOf looks up the lines of
 * a character, and Mesh sweeps a tube along each of them and joins all tubes in one mesh. Digits
 * are centred on the origin and their lines reach from about -0.6 to 0.6 in height, before the
 * thickness is added.
 */
#include "world/shapes/Glyphs.h"

#include "world/shapes/MeshBuilder.h"

namespace {

using Line = std::vector<vec2>;

/// The lines of a glyph: curves, straight lines, and rings with their centre and radius.
struct Strokes {
    std::vector<Line> curves{}, straight{};
    std::vector<std::pair<vec2, vec2>> rings{};
};

// One stroke from the upper right, down the left side and around the bowl. It ends beside its own
// left side, which closes the bowl.
const Line six{{0.22f, 0.58f}, {-0.12f, 0.36f}, {-0.34f, 0},   {-0.34f, -0.3f}, {-0.16f, -0.56f}, {0.12f, -0.58f},
               {0.34f, -0.4f}, {0.33f, -0.12f}, {0.1f, 0.04f}, {-0.16f, 0},     {-0.33f, -0.2f}};

Line Rotated(Line line) {
    // Negating both coordinates is a half turn around the origin, which makes a 9 from the 6. The
    // line is a copy, so `six` stays as it is.
    for (vec2& point : line) point = -point;
    return line;
}

Strokes StrokesOf(char glyph) {
    switch (glyph) {
    case '0': return {.rings = {{{0, 0}, {0.35f, 0.6f}}}};
    case '1': return {.straight = {{{-0.22f, 0.36f}, {0.06f, 0.6f}}, {{0.06f, 0.6f}, {0.06f, -0.6f}}}};
    case '2':
        // The curve ends exactly where the foot begins, at (-0.35, -0.6), so the two strokes meet
        // in a corner.
        return {.curves = {{{-0.33f, 0.3f},
                            {-0.2f, 0.54f},
                            {0.08f, 0.6f},
                            {0.32f, 0.4f},
                            {0.26f, 0.08f},
                            {-0.04f, -0.26f},
                            {-0.35f, -0.6f}}},
                .straight = {{{-0.35f, -0.6f}, {0.36f, -0.6f}}}};
    case '3':
        return {
            .curves = {
                {{-0.3f, 0.42f}, {-0.08f, 0.6f}, {0.2f, 0.55f}, {0.31f, 0.32f}, {0.2f, 0.1f}, {-0.04f, 0.03f}},
                {{-0.04f, 0.03f}, {0.25f, -0.03f}, {0.37f, -0.28f}, {0.2f, -0.56f}, {-0.1f, -0.6f}, {-0.35f, -0.42f}}}};
    case '4':
        return {.straight = {{{0.15f, -0.6f}, {0.15f, 0.6f}},
                             {{0.15f, 0.6f}, {-0.38f, -0.22f}},
                             {{-0.38f, -0.22f}, {0.38f, -0.22f}}}};
    case '5':
        return {.curves = {{{-0.3f, 0.08f},
                            {0, 0.17f},
                            {0.29f, 0.02f},
                            {0.35f, -0.26f},
                            {0.18f, -0.54f},
                            {-0.1f, -0.6f},
                            {-0.34f, -0.45f}}},
                .straight = {{{0.3f, 0.6f}, {-0.25f, 0.6f}}, {{-0.25f, 0.6f}, {-0.3f, 0.08f}}}};
    case '6': return {.curves = {six}};
    case '7': return {.straight = {{{-0.34f, 0.6f}, {0.34f, 0.6f}}, {{0.34f, 0.6f}, {-0.1f, -0.6f}}}};
    case '8': return {.rings = {{{0, 0.3f}, {0.26f, 0.29f}}, {{0, -0.3f}, {0.34f, 0.3f}}}};
    case '9': return {.curves = {Rotated(six)}};
    case '.': return {.rings = {{{0, -0.55f}, {0.05f, 0.05f}}}};
    case ',': return {.straight = {{{0.03f, -0.55f}, {-0.06f, -0.8f}}}};
    case 'x': return {.straight = {{{-0.27f, 0.12f}, {0.27f, -0.5f}}, {{0.27f, 0.12f}, {-0.27f, -0.5f}}}};
    // Any other character has no strokes, and Mesh returns a mesh without any parts.
    default: return {};
    }
}

} // namespace

MeshData Glyphs::Mesh(char glyph, float thickness) {
    MeshBuilder builder;
    const auto add = [&](const Line& line, int steps, bool isClosed = false) {
        std::vector<vec3> path;
        for (const vec2& point : line) path.emplace_back(point, 0);
        builder.Add(Shape::Tube(path, thickness, 6, steps, isClosed), mat4(1), {1, 1});
        // Spheres as thick as the tube round off open ends and fill the corners where two strokes
        // meet. A closed ring has no ends. `line` must not be empty here.
        for (const vec2& end : {line.front(), line.back()})
            if (!isClosed) builder.Add(Shape::Sphere(thickness, 6, 4), At(vec3(end, 0)), {1, 1});
    };
    const Strokes strokes = StrokesOf(glyph);
    for (const Line& curve : strokes.curves) add(curve, 20);
    for (const Line& line : strokes.straight) add(line, 1);
    for (const auto& [middle, radius] : strokes.rings) {
        // Scales a unit circle by a separate radius for x and y, which gives the 0 its oval shape.
        Line around = Outlines::Circle(1, 12);
        for (vec2& point : around) point = middle + point * radius;
        add(around, 24, true);
    }
    return builder.mesh;
}
