/*
 * Turns a glow into triangles and appends them to a batch. NetOf picks a flat grid of corners for
 * the shape, in a space that runs from -1 to 1, and AddGlow maps it onto the glow's `right` and
 * `up`, then into the world. Every shape uses the same row layout, so AddGlow can join them all
 * with one loop.
 */
#include "world/shapes/Glow.h"

#include <glm/gtc/constants.hpp>

namespace {

/// A corner in the glow's own space, its uv and its share of the light.
struct Corner {
    vec2 at, uv;
    float light = 1;
};

/// Rows of corners, joined like a net.
struct Net {
    std::vector<Corner> corners;
    uint32_t perRow;
};

Net Quad(float height, vec2 lowLeft, vec2 lowRight, vec2 highRight, vec2 highLeft) {
    return {{{{-1, -1}, lowLeft}, {{1, -1}, lowRight}, {{-1, height}, highLeft}, {{1, height}, highRight}}, 2};
}

/// Circles of corners around the middle, each with a radius, a uv and a light.
Net Circles(std::initializer_list<Corner> circles, int sides) {
    // Each row is a spoke that holds one corner per circle, with the radius in `at.x`. The loop
    // includes `sides` itself, so the first spoke is repeated at the end and closes the circle: 32
    // sides need 33 rows.
    Net net{{}, uint32_t(circles.size())};
    for (int side = 0; side <= sides; ++side) {
        const float angle = glm::two_pi<float>() * float(side) / float(sides);
        for (const Corner& circle : circles)
            net.corners.push_back({circle.at.x * vec2(std::cos(angle), std::sin(angle)), circle.uv, circle.light});
    }
    return net;
}

Net Beam() {
    Net net{{}, 3};
    constexpr int steps = 5;
    for (int step = 0; step <= steps; ++step) {
        // The light falls off as a square, through 1, 0.64, 0.36, 0.16 and 0.04 to 0. Several rows
        // are needed because values between corners are blended in a straight line.
        const float along = float(step) / steps, width = 0.12f + 0.88f * along, light = (1 - along) * (1 - along);
        for (const float side : {-1.0f, 0.0f, 1.0f})
            net.corners.push_back({{width * side, 2 * along - 1}, {side, 0}, light});
    }
    return net;
}

Net NetOf(GlowShape shape) {
    switch (shape) {
    case GlowShape::FullDisc: return Circles({{{0.985f, 0}, {0, 0}}, {{0, 0}, {0, 0}}}, 32);
    case GlowShape::Ring: // a bright line with a soft light inside
        return Circles({{{0.995f, 0}, {0.95f, 0}},
                        {{0.935f, 0}, {0, 0}},
                        {{0.9f, 0}, {0, 0}},
                        {{0.84f, 0}, {0.6f, 0}},
                        {{0.6f, 0}, {0.7f, 0}},
                        {{0.28f, 0}, {1, 0}}},
                       40);
    case GlowShape::Beam: return Beam();
    case GlowShape::Edge: return Quad(1, {-1, 0}, {1, 0}, {1, 0}, {-1, 0});
    case GlowShape::Wall: return Quad(0.6f, {0, 0}, {0, 0}, {1, 0}, {1, 0});
    case GlowShape::Disc: break;
    }
    return Quad(1, {-1, -1}, {1, -1}, {1, 1}, {-1, 1});
}

} // namespace

void AddGlow(MeshData& batch, const Glow& glow, vec3 colour, const mat4& place) {
    const Net net = NetOf(glow.shape);
    // The batch may already hold other glows, so indices start after its last vertex.
    const auto first = uint32_t(batch.vertices.size());
    for (const Corner& corner : net.corners) {
        const vec3 here = glow.place + glow.right * corner.at.x + glow.up * corner.at.y;
        batch.vertices.push_back(
            {vec3(place * vec4(here, 1)), {0, 0, -1}, vec4(colour * glow.strength * corner.light, 1), corner.uv});
    }
    // Stops before the last row, which has no row above it to join. A quad in an empty batch gives
    // the triangles 0, 1, 3 and 0, 3, 2.
    for (uint32_t row = first; row + net.perRow < batch.vertices.size(); row += net.perRow)
        for (uint32_t a = row; a + 1 < row + net.perRow; ++a) {
            const uint32_t c = a + net.perRow;
            batch.triangles.insert(batch.triangles.end(), {a, a + 1, c + 1, a, c + 1, c});
        }
}
