/*
 * Checks meshes from Shape and MeshBuilder by their geometry alone, without drawing them.
 * Closedness comes from edges that cancel between neighbouring triangles, facing from comparing
 * each triangle's winding with its normals, and size from a signed volume. The helpers complete
 * each other: a body turned inside out together with its normals would pass the first two checks
 * and fail on its negative volume.
 */
#include "world/shapes/MeshBuilder.h"

#include <gtest/gtest.h>

#include <array>
#include <map>

namespace {

using Place = std::array<int, 3>;

Place Rounded(vec3 place) {
    // A corner may be stored several times with different normals, so edges are matched by
    // position, on a grid of 1/2000: 0.5 becomes 1000.
    place = glm::round(place * 2000.0f);
    return {static_cast<int>(place.x), static_cast<int>(place.y), static_cast<int>(place.z)};
}

/// Counts the edges where the surface has a gap, or where two neighbouring triangles face opposite ways.
int OpenEdges(const MeshData& mesh) {
    std::map<std::pair<Place, Place>, int> edges;
    for (size_t i = 0; i < mesh.triangles.size(); i += 3)
        for (size_t k = 0; k < 3; ++k) {
            const Place from = Rounded(mesh.vertices[mesh.triangles[i + k]].place);
            const Place to = Rounded(mesh.vertices[mesh.triangles[i + (k + 1) % 3]].place);
            // Neighbours that face the same way run along their common edge in opposite
            // directions, so +1 and -1 leave 0. An edge whose ends round to the same place is not
            // counted.
            if (from < to) ++edges[{from, to}];
            if (to < from) --edges[{to, from}];
        }
    return static_cast<int>(std::ranges::count_if(edges, [](const auto& edge) { return edge.second != 0; }));
}

float Volume(const MeshData& mesh) {
    float volume = 0;
    for (size_t i = 0; i < mesh.triangles.size(); i += 3) {
        const auto corner = [&](size_t k) { return mesh.vertices[mesh.triangles[i + k]].place; };
        // Signed volume of the tetrahedron between the origin and the triangle. In a closed mesh
        // the parts outside the body cancel out, wherever the origin lies.
        volume += glm::dot(corner(0), glm::cross(corner(1), corner(2))) / 6;
    }
    return volume;
}

/// Counts the triangles that face away from their normals.
int TurnedTriangles(const MeshData& mesh) {
    int turned = 0;
    for (size_t i = 0; i < mesh.triangles.size(); i += 3) {
        const auto& a = mesh.vertices[mesh.triangles[i]];
        const auto& b = mesh.vertices[mesh.triangles[i + 1]];
        const auto& c = mesh.vertices[mesh.triangles[i + 2]];
        // The negated comparison also counts triangles without area, whose cross product is zero,
        // and results that are not a number.
        turned += !(glm::dot(glm::cross(b.place - a.place, c.place - a.place), a.normal + b.normal + c.normal) > 0);
    }
    return turned;
}

const Outline arrow{{-1, -1}, {0, -0.5f}, {1, -1}, {0, 1}};
const std::vector<vec3> bow{{-2, 0, 0}, {0, 1, 0}, {2, 0, 1}};

std::vector<vec3> Loop(float radius, int points) {
    std::vector<vec3> loop;
    for (const vec2& place : Outlines::Circle(radius, points)) loop.emplace_back(place, 0);
    return loop;
}

} // namespace

TEST(Shape, BodiesAreClosedAndFaceOutwards) {
    struct Case {
        const char* name;
        MeshData mesh;
        float volume; ///< exact volume; the meshes of round shapes are a little smaller
    };
    const Case cases[] = {
        {"box", Shape::Box({1, 2, 3}), 6},
        {"rounded box", Shape::RoundedBox({1, 2, 3}, 0.1f, 2), 5.9f},
        {"drum", Shape::Cylinder(0.5f, 1, 2, 24), 3.67f},
        {"cone", Shape::Cone(1, 3, 24), 3.14f},
        {"sphere", Shape::Sphere(1, 24, 16), 4.19f},
        {"capsule", Shape::Capsule(1, 1, 24, 8), 7.33f},
        {"ring", Shape::Ring(2, 0.5f, 12, 32), 9.87f},
        {"rock", Shape::Dodecahedron(1), 2.79f},
        {"gem", Shape::Octahedron(1), 1.33f},
        {"crystal", Shape::Icosahedron(1), 2.54f},
        {"pebble", Shape::Icosphere(1, 3), 4.19f},
        {"concave prism", Shape::Prism(arrow, 0.5f), 0.75f},
        {"star with bevel", Shape::Prism(Outlines::Star(1, 0.5f), 0.5f, 0.05f), 1.04f},
        {"lathe", Shape::Lathe(std::vector<vec2>{{0, 0}, {1, 1}, {0, 2}}, 24), 2.09f},
        {"closed tube", Shape::Tube(Loop(2, 12), 0.2f, 12, 60, true), 1.58f},
    };
    for (const Case& body : cases) {
        SCOPED_TRACE(body.name);
        EXPECT_EQ(0, OpenEdges(body.mesh));
        EXPECT_EQ(0, TurnedTriangles(body.mesh));
        EXPECT_NEAR(body.volume, Volume(body.mesh), body.volume * 0.08f);
    }
    // These surfaces are open and enclose no volume, so only their facing is checked.
    EXPECT_EQ(0, TurnedTriangles(Shape::Tube(bow, 0.2f, 8, 20)));
    EXPECT_EQ(0, TurnedTriangles(Shape::Frame(Outlines::Circle(2, 9), Outlines::Circle(1, 9))));
}

TEST(MeshBuilder, MirroredShapesStillFaceOutwards) {
    MeshBuilder builder;
    // The negative x scale reverses the winding, so the test fails unless the builder turns the
    // triangles back.
    builder.Add(Shape::Cone(1, 2, 8), At({1, 2, 3}, {30, 40, 50}, {-1, 2, 3}));
    EXPECT_EQ(0, TurnedTriangles(builder.mesh));
    EXPECT_GT(Volume(builder.mesh), 0);
}
