/*
 * Builds triangle meshes for basic solids, flat outlines, extrusions, turned profiles and tubes.
 * Curved shapes describe a surface as a function from column and row to a Point, which AddGrid
 * samples and joins; flat ones pass corners to AddFace, which gives each face its own vertices and
 * one normal. Both end in AddCorner and AddTriangle. Front sides are wound anticlockwise
 * throughout, so the order of corners, columns and rows decides which way a surface faces.
 */
#include "world/shapes/Shape.h"

#include "world/shapes/Curve.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <numeric>

namespace {

constexpr float pi = glm::pi<float>();

vec2 OnCircle(float angle) { return {std::cos(angle), std::sin(angle)}; }

// Returns the index of the new vertex. Its colour starts as white with w at 0; FarLayer later
// raises w for the mist.
uint32_t AddCorner(MeshData& mesh, vec3 place, vec3 normal) {
    mesh.vertices.push_back({place, normal, vec4(1, 1, 1, 0)});
    return uint32_t(mesh.vertices.size() - 1);
}

// Leaves out a triangle when two of its corners are at exactly the same place, as at the tip of a
// cone or the pole of a sphere. The comparison has no tolerance, so callers must make such points
// exactly equal, or thin slivers remain.
void AddTriangle(MeshData& mesh, uint32_t a, uint32_t b, uint32_t c) {
    const vec3 p = mesh.vertices[a].place, q = mesh.vertices[b].place, r = mesh.vertices[c].place;
    if (p != q && q != r && r != p) mesh.triangles.insert(mesh.triangles.end(), {a, b, c});
}

/// Adds a flat polygon with its own vertices. The corners run anticlockwise, seen from the front.
void AddFace(MeshData& mesh, std::initializer_list<vec3> corners) {
    // The normal comes from the first three corners, so these must not lie on one line. The
    // triangles fan out from the first corner, which works only for convex polygons.
    const vec3* p = corners.begin();
    const vec3 normal = glm::normalize(glm::cross(p[1] - p[0], p[2] - p[0]));
    const auto first = uint32_t(mesh.vertices.size());
    for (const vec3& corner : corners) AddCorner(mesh, corner, normal);
    for (uint32_t i = 2; i < corners.size(); ++i) AddTriangle(mesh, first, first + i - 1, first + i);
}

/// Adds a curved surface as a grid. Columns run to the right and rows upwards, seen from the front.
template <class Point> // (column, row) -> {place, normal}
void AddGrid(MeshData& mesh, int columns, int rows, Point point) {
    const auto first = uint32_t(mesh.vertices.size());
    const auto width = uint32_t(columns + 1);
    for (int row = 0; row <= rows; ++row)
        for (int column = 0; column <= columns; ++column) {
            const auto [place, normal] = point(column, row);
            AddCorner(mesh, place, normal);
        }
    for (uint32_t row = 0; row < uint32_t(rows); ++row)
        for (uint32_t column = 0; column < width - 1; ++column) {
            // Vertices are stored row by row from the bottom. With 2 columns and 1 row, `width` is
            // 3, and the second field has a = 1, b = 2, c = 4, d = 5, relative to `first`.
            const uint32_t a = first + row * width + column, b = a + 1, c = a + width, d = c + 1;
            AddTriangle(mesh, a, b, d);
            AddTriangle(mesh, a, d, c);
        }
}

struct Point {
    vec3 place, normal;
};

/// Builds a cube from six grids. `bend` moves the points of a cube with edges of length 1.
template <class Bend> // (place on the cube, normal of its face) -> Point
MeshData Cube(int steps, Bend bend) {
    MeshData mesh;
    for (int axis = 0; axis < 3; ++axis)
        for (const float side : {-1.0f, 1.0f}) {
            vec3 normal(0), right(0);
            normal[axis] = side;
            right[(axis + 1) % 3] = 1;
            // This order makes right x up equal the normal, so all six faces are wound to face
            // outwards, whichever sign `side` has.
            const vec3 up = glm::cross(normal, right);
            AddGrid(mesh, steps, steps, [&](int column, int row) {
                const vec2 t = vec2(column, row) / float(steps) - 0.5f;
                return bend(normal * 0.5f + right * t.x + up * t.y, normal);
            });
        }
    return mesh;
}

float Cross(vec2 a, vec2 b) { return a.x * b.y - a.y * b.x; }

// Expects a, b and c anticlockwise. Points on an edge count as inside, so an ear whose cut would
// touch another corner is refused.
bool IsInside(vec2 p, vec2 a, vec2 b, vec2 c) {
    return Cross(b - a, p - a) >= 0 && Cross(c - b, p - b) >= 0 && Cross(a - c, p - c) >= 0;
}

/// Splits an outline into triangles by cutting off one corner after another.
std::vector<uint32_t> Triangulate(const Outline& outline) {
    // `left` holds indices of the corners not yet cut off. The outline must run anticlockwise and
    // not cross itself. An ear is a corner that bends to the left and whose triangle contains no
    // other remaining corner. A square gives (3, 0, 1) and then (3, 1, 2); n corners give n - 2
    // triangles.
    std::vector<uint32_t> left(outline.size()), triangles;
    std::iota(left.begin(), left.end(), 0u);
    const auto isEar = [&](size_t i) {
        const uint32_t a = left[(i + left.size() - 1) % left.size()], b = left[i], c = left[(i + 1) % left.size()];
        if (Cross(outline[b] - outline[a], outline[c] - outline[b]) <= 0) return false;
        return std::ranges::none_of(left, [&](uint32_t other) {
            return other != a && other != b && other != c &&
                   IsInside(outline[other], outline[a], outline[b], outline[c]);
        });
    };
    while (left.size() > 2) {
        size_t ear = 0;
        while (ear < left.size() && !isEar(ear)) ++ear;
        ear %= left.size(); // if there is no ear, all corners are straight, so any of them will do
        const size_t before = (ear + left.size() - 1) % left.size(), after = (ear + 1) % left.size();
        triangles.insert(triangles.end(), {left[before], left[ear], left[after]});
        left.erase(left.begin() + static_cast<std::ptrdiff_t>(ear));
    }
    return triangles;
}

void AddCap(MeshData& mesh, const Outline& outline, float z, bool isFront) {
    const auto first = uint32_t(mesh.vertices.size());
    for (const vec2& corner : outline) AddCorner(mesh, vec3(corner, z), vec3(0, 0, isFront ? 1 : -1));
    const auto triangles = Triangulate(outline);
    // Triangulate returns anticlockwise triangles, which face +z. For the back, the last two
    // corners are swapped so that they face -z.
    for (size_t i = 0; i < triangles.size(); i += 3)
        AddTriangle(mesh, first + triangles[i], first + triangles[i + (isFront ? 1 : 2)],
                    first + triangles[i + (isFront ? 2 : 1)]);
}

/// Moves all sides outwards. Sharp corners move less, so that they don't stick out.
Outline Expanded(const Outline& outline, float distance) {
    Outline expanded;
    for (size_t i = 0; i < outline.size(); ++i) {
        const vec2 here = outline[i];
        const vec2 in = glm::normalize(here - outline[(i + outline.size() - 1) % outline.size()]);
        const vec2 out = glm::normalize(outline[(i + 1) % outline.size()] - here);
        // Turning a side's direction clockwise gives its outward normal, as the outline runs
        // anticlockwise. Dividing the sum by 1 + dot moves both sides by exactly `distance`: at
        // the upper right corner of a rectangle, (1, 0) + (0, 1) over 1 gives (1, 1). The lower
        // limit avoids a division by zero where the outline turns straight back. Neighbouring
        // corners must differ, or their direction can't be normalized.
        const vec2 sum = vec2(in.y, -in.x) + vec2(out.y, -out.x);
        vec2 corner = sum / std::max(1 + glm::dot(in, out), 0.001f);
        if (const float length = glm::length(corner); length > 1.4142f) corner *= 1.4142f / length;
        expanded.push_back(here + corner * distance);
    }
    return expanded;
}

std::vector<vec3> IcosahedronCorners() {
    // The golden ratio puts all twelve corners equally far from their neighbours.
    const float t = (1 + std::sqrt(5.0f)) / 2;
    std::vector<vec3> corners{{-1, t, 0},  {1, t, 0},  {-1, -t, 0}, {1, -t, 0}, {0, -1, t},  {0, 1, t},
                              {0, -1, -t}, {0, 1, -t}, {t, 0, -1},  {t, 0, 1},  {-t, 0, -1}, {-t, 0, 1}};
    for (vec3& corner : corners) corner = glm::normalize(corner);
    return corners;
}

// Indices into IcosahedronCorners, anticlockwise seen from outside. The order of the corners there
// and this table must change together.
constexpr uint8_t icosahedronFaces[20][3] = {{0, 11, 5}, {0, 5, 1},  {0, 1, 7},   {0, 7, 10}, {0, 10, 11},
                                             {1, 5, 9},  {5, 11, 4}, {11, 10, 2}, {10, 7, 6}, {7, 1, 8},
                                             {3, 9, 4},  {3, 4, 2},  {3, 2, 6},   {3, 6, 8},  {3, 8, 9},
                                             {4, 9, 5},  {2, 4, 11}, {6, 2, 10},  {8, 6, 7},  {9, 8, 1}};

} // namespace

namespace Outlines {

Outline Rectangle(vec2 size) {
    const vec2 half = size * 0.5f;
    return {{-half.x, -half.y}, {half.x, -half.y}, half, {-half.x, half.y}};
}

Outline RoundedRectangle(vec2 size, float radius, int steps) {
    // These are the centres of the corner arcs, so `radius` must not exceed half the shorter side.
    // Each arc adds steps + 1 corners and covers a quarter turn; the straight sides arise between
    // the arcs. `steps` must be at least 1.
    const vec2 half = size * 0.5f - radius;
    const vec2 centres[] = {half, {-half.x, half.y}, -half, {half.x, -half.y}};
    Outline outline;
    for (int corner = 0; corner < 4; ++corner)
        for (int step = 0; step <= steps; ++step) {
            const float angle = (float(corner) + float(step) / float(steps));
            outline.push_back(centres[corner] + OnCircle(angle * pi / 2) * radius);
        }
    return outline;
}

Outline Circle(float radius, int sides) {
    Outline outline;
    for (int i = 0; i < sides; ++i) outline.push_back(OnCircle(2 * pi * float(i) / float(sides)) * radius);
    return outline;
}

Outline Star(float radius, float inner, int rays) {
    Outline outline;
    // Starts at the top and alternates between tips and notches: 5 rays give 10 corners, 36
    // degrees apart. `inner` is a fraction of the radius.
    for (int i = 0; i < 2 * rays; ++i)
        outline.push_back(OnCircle(pi * (0.5f + float(i) / float(rays))) * (i % 2 ? radius * inner : radius));
    return outline;
}

} // namespace Outlines

namespace Shape {

MeshData Box(vec3 size) {
    return Cube(1, [=](vec3 place, vec3 normal) { return Point{place * size, normal}; });
}

MeshData RoundedBox(vec3 size, float edge, int steps) {
    if (steps == 0) return Box(size);
    // The odd number keeps grid lines away from the middle, where `sign` would be 0. With 1 step
    // there are 3 fields and lines at -1/2, -1/6, 1/6 and 1/2. Subtracting 1/6 towards the middle
    // leaves 0 for the inner lines, so the middle field becomes the flat side and the outer ones
    // bend to meet the next face. `edge` must not exceed half the shortest side.
    const int fields = steps * 2 + 1;
    const vec3 flat = size * 0.5f - edge;
    return Cube(fields, [=](vec3 place, vec3) {
        const vec3 corner = glm::sign(place), normal = glm::normalize(place - corner * 0.5f / float(fields));
        return Point{corner * flat + normal * edge, normal};
    });
}

MeshData Cylinder(float topRadius, float bottomRadius, float height, int sides) {
    MeshData mesh;
    const auto around = [&](int side) { return OnCircle(2 * pi * float(side) / float(sides)); };
    AddGrid(mesh, sides, 1, [&](int side, int row) {
        const vec2 out = around(side);
        const float radius = row ? topRadius : bottomRadius;
        // The y of the normal follows the slope of the wall: a bottom radius of 1, a top radius of
        // 0 and a height of 2 give 0.5, perpendicular to the side.
        return Point{{out.y * radius, height * (float(row) - 0.5f), out.x * radius},
                     glm::normalize(vec3(out.y, (bottomRadius - topRadius) / height, out.x))};
    });
    for (const float end : {1.0f, -1.0f}) {
        const float radius = end > 0 ? topRadius : bottomRadius;
        if (radius <= 0) continue;
        // The ends get their own vertices, because their normals point straight up or down and the
        // edge should stay sharp.
        const auto first = uint32_t(mesh.vertices.size());
        for (int side = 0; side < sides; ++side) {
            const vec2 out = around(side) * radius;
            AddCorner(mesh, {out.y, height * end / 2, out.x}, {0, end, 0});
        }
        for (uint32_t i = 2; i < uint32_t(sides); ++i)
            end > 0 ? AddTriangle(mesh, first, first + i - 1, first + i)
                    : AddTriangle(mesh, first, first + i, first + i - 1);
    }
    return mesh;
}

MeshData Cone(float radius, float height, int sides) { return Cylinder(0, radius, height, sides); }

MeshData Sphere(float radius, int sides, int rows) { return SpherePart(radius, {0, 360}, {0, 180}, sides, rows); }

MeshData SpherePart(float radius, Arc around, Arc down, int sides, int rows) {
    MeshData mesh;
    const float columns = float(sides), lines = float(rows);
    AddGrid(mesh, sides, rows, [&](int column, int row) {
        const float turn = glm::radians(glm::mix(around.from, around.to, float(column) / columns));
        // Runs from `down.to` to `down.from`, because rows of the grid go upwards while the angle
        // is measured down from the top.
        const float fall = glm::radians(glm::mix(down.to, down.from, float(row) / lines));
        // exact poles, so that their empty triangles are left out
        const float out = fall < 0.0001f || fall > pi - 0.0001f ? 0 : std::sin(fall);
        const vec3 normal(-std::cos(turn) * out, std::cos(fall), std::sin(turn) * out);
        return Point{normal * radius, normal};
    });
    return mesh;
}

MeshData Capsule(float radius, float length, int sides, int rows) {
    // The odd number of rows leaves no vertices on the equator itself. With `rows` = 3, the middle
    // one of 7 rows lies between about 77 and 103 degrees; its upper line moves up and its lower
    // line down, which stretches it. The whole height is length + 2 * radius.
    MeshData mesh = Sphere(radius, sides, rows * 2 + 1); // the row at the equator becomes the wall
    for (auto& vertex : mesh.vertices) vertex.place.y += vertex.normal.y > 0 ? length / 2 : -length / 2;
    return mesh;
}

MeshData Ring(float radius, float thickness, int sides, int steps, float turn) {
    MeshData mesh;
    AddGrid(mesh, steps, sides, [&](int step, int side) {
        // The ring lies in the xy plane, and `thickness` is the radius of its tube. With a `turn`
        // below 360, its two ends stay open.
        const vec2 out = OnCircle(glm::radians(turn) * float(step) / float(steps));
        const vec2 bend = OnCircle(2 * pi * float(side) / float(sides));
        const vec3 normal(out * bend.x, bend.y);
        return Point{vec3(out * radius, 0) + normal * thickness, normal};
    });
    return mesh;
}

MeshData Dodecahedron(float radius) {
    // A dodecahedron has a face above each corner of an icosahedron, and a corner above each of its faces.
    auto centres = IcosahedronCorners();
    for (vec3& centre : centres) centre = {centre.x, -centre.z, centre.y}; // the lowest edge runs along x
    MeshData mesh;
    for (const vec3& centre : centres) {
        std::vector<vec3> corners;
        for (const auto& face : icosahedronFaces) {
            const vec3 corner = glm::normalize(centres[face[0]] + centres[face[1]] + centres[face[2]]);
            // A face's own five corners have a dot product of about 0.79 with its centre, the next
            // ones about 0.19, so exactly five pass.
            if (glm::dot(corner, centre) > 0.7f) corners.push_back(corner * radius);
        }
        // Finds two axes in the plane of the face. Sorting by the angle between them puts the
        // corners in anticlockwise order, which AddFace needs. `right` must be found before the
        // sort, which may replace corners[0].
        const vec3 right = glm::normalize(corners[0] - centre * glm::dot(corners[0], centre));
        const vec3 up = glm::cross(centre, right);
        const auto angle = [&](vec3 corner) { return std::atan2(glm::dot(corner, up), glm::dot(corner, right)); };
        std::ranges::sort(corners, {}, angle);
        AddFace(mesh, {corners[0], corners[1], corners[2], corners[3], corners[4]});
    }
    return mesh;
}

MeshData Octahedron(float radius) {
    MeshData mesh;
    // Anticlockwise seen from above. The lower faces swap two corners so that they face outwards
    // too.
    const vec3 around[] = {{radius, 0, 0}, {0, 0, -radius}, {-radius, 0, 0}, {0, 0, radius}};
    for (int i = 0; i < 4; ++i) {
        AddFace(mesh, {around[i], around[(i + 1) % 4], {0, radius, 0}});
        AddFace(mesh, {around[(i + 1) % 4], around[i], {0, -radius, 0}});
    }
    return mesh;
}

MeshData Icosahedron(float radius) {
    MeshData mesh;
    const auto corners = IcosahedronCorners();
    for (const auto& face : icosahedronFaces)
        AddFace(mesh, {corners[face[0]] * radius, corners[face[1]] * radius, corners[face[2]] * radius});
    return mesh;
}

MeshData Icosphere(float radius, int steps) {
    MeshData mesh;
    const auto corners = IcosahedronCorners();
    for (const auto& face : icosahedronFaces) {
        // Splits each face into steps * steps triangles and pushes their corners out to the
        // sphere, so 4 steps give 320 triangles. Faces don't share vertices, but the normals
        // depend only on the direction, so no seam shows. `steps` must be at least 1.
        const vec3 a = corners[face[0]], right = (corners[face[1]] - a) / float(steps),
                   up = (corners[face[2]] - a) / float(steps);
        std::vector<uint32_t> below;
        for (int row = 0; row <= steps; ++row) {
            std::vector<uint32_t> line;
            for (int column = 0; column <= steps - row; ++column) {
                const vec3 normal = glm::normalize(a + right * float(column) + up * float(row));
                line.push_back(AddCorner(mesh, normal * radius, normal));
            }
            // The first row has nothing below it. Each later row is one vertex shorter than the
            // one below, so below[i + 1] exists.
            for (size_t i = 0; i < line.size() && row; ++i) {
                AddTriangle(mesh, below[i], below[i + 1], line[i]);
                if (i + 1 < line.size()) AddTriangle(mesh, below[i + 1], line[i + 1], line[i]);
            }
            below = std::move(line);
        }
    }
    return mesh;
}

MeshData Flat(const Outline& outline) {
    MeshData mesh;
    AddCap(mesh, outline, 0, true);
    return mesh;
}

MeshData Frame(const Outline& outer, const Outline& inner) {
    MeshData mesh;
    const int count = int(outer.size());
    // Corners are joined by index, so both outlines need the same number of corners, in the same
    // order. The remainder leads the last column back to the first corner.
    AddGrid(mesh, count, 1, [&](int column, int row) {
        return Point{vec3((row ? inner : outer)[size_t(column % count)], 0), {0, 0, 1}};
    });
    return mesh;
}

MeshData Prism(const Outline& outline, float depth, float bevel, int steps) {
    // outlines from back to front, each with its z
    std::vector<std::pair<Outline, float>> contours;
    const int bends = bevel > 0 ? steps : 0;
    for (const int end : {-1, 1})
        for (int i = 0; i <= bends; ++i) {
            // The angle goes from 0 to 90 degrees at the back and returns to 0 at the front. With
            // depth 2, bevel 0.5 and 1 step, the contours are at z = -1.5, -1, 1 and 1.5, widened
            // by 0, 0.5, 0.5 and 0. The bevel thus adds to the depth and the width.
            const float angle = bends ? pi / 2 * float(end < 0 ? i : bends - i) / float(bends) : 0;
            contours.emplace_back(Expanded(outline, bevel * std::sin(angle)),
                                  float(end) * (depth / 2 + bevel * std::cos(angle)));
        }
    MeshData mesh;
    AddCap(mesh, contours.back().first, contours.back().second, true);
    AddCap(mesh, contours.front().first, contours.front().second, false);
    for (size_t k = 1; k < contours.size(); ++k)
        for (size_t i = 0; i < outline.size(); ++i) {
            const size_t next = (i + 1) % outline.size();
            const auto& [back, low] = contours[k - 1];
            const auto& [front, high] = contours[k];
            // Expanded keeps the number and order of corners, so the same index joins two
            // contours. The sides have their own vertices and look flat.
            AddFace(mesh, {vec3(back[i], low), vec3(back[next], low), vec3(front[next], high), vec3(front[i], high)});
        }
    return mesh;
}

MeshData Lathe(std::span<const vec2> profile, int sides) {
    MeshData mesh;
    const int last = int(profile.size()) - 1;
    AddGrid(mesh, sides, last, [&](int side, int row) {
        const vec2 out = OnCircle(2 * pi * float(side % sides) / float(sides));
        const vec2 here = profile[size_t(row)];
        // Takes the direction from the previous to the next point, or from one side only at the
        // ends. For (1, 0), (1, 2), (0, 2), the middle point gets (-1, 2), so its normal leans
        // outwards and up. The profile must run from bottom to top for the surface to face
        // outwards.
        const vec2 along = profile[size_t(std::min(row + 1, last))] - profile[size_t(std::max(row - 1, 0))];
        return Point{{out.y * here.x, here.y, out.x * here.x},
                     glm::normalize(vec3(out.y * along.y, -along.x, out.x * along.y))};
    });
    return mesh;
}

/// Builds a tube whose radius changes along a path. Each step starts from the direction of the previous one, so the
/// tube doesn't twist.
template <class Radius> // (how far along the path, 0 to 1) -> radius
MeshData TubeAlong(std::span<const vec3> path, Radius radius, int sides, int steps, bool isClosed) {
    std::vector<vec3> places, forwards, rights;
    vec3 right(0);
    for (int step = 0; step <= steps; ++step) {
        const float t = float(step) / float(steps), delta = 0.002f;
        const vec3 forward =
            glm::normalize(SmoothCurve(path, isClosed ? t + (t < 1 ? delta : 0) : std::min(t + delta, 1.0f), isClosed) -
                           SmoothCurve(path, std::max(t - delta, 0.0f), isClosed));
        // The first guess must not be parallel to the path, or nothing would be left to normalize
        // below.
        if (step == 0) right = std::abs(forward.y) < 0.9f ? vec3(0, 1, 0) : vec3(1, 0, 0);
        right = glm::normalize(right - forward * glm::dot(right, forward));
        places.push_back(SmoothCurve(path, t, isClosed));
        forwards.push_back(forward);
        rights.push_back(right);
    }
    // The last ring becomes an exact copy of the first, so that the ends meet. Any turn gathered
    // along the way ends up in the last field.
    if (isClosed) {
        places.back() = places.front();
        forwards.back() = forwards.front();
        rights.back() = rights.front();
    }

    MeshData mesh;
    AddGrid(mesh, steps, sides, [&](int step, int side) {
        const auto i = size_t(step);
        const vec2 bend = OnCircle(2 * pi * float(side % sides) / float(sides));
        const vec3 normal = rights[i] * bend.x + glm::cross(rights[i], forwards[i]) * bend.y;
        return Point{places[i] + normal * radius(float(step) / float(steps)), normal};
    });
    return mesh;
}

MeshData Tube(std::span<const vec3> path, float radius, int sides, int steps, bool isClosed) {
    return TubeAlong(path, [=](float) { return radius; }, sides, steps, isClosed);
}

MeshData TaperedTube(std::span<const vec3> path, std::span<const float> radii, int sides, int steps) {
    const auto radius = [&](float t) {
        // This is 0 at the first and last ring and at least about 1 at the others. The radius is
        // therefore exactly 0 at both ends, whatever `radii` says: the tube closes in a point, and
        // AddTriangle drops the empty triangles.
        const float nearEnd = std::min(t, 1 - t) * float(steps);
        return nearEnd < 0.5f ? 0.0f : std::max(0.0f, SmoothCurve(radii, t));
    };
    return TubeAlong(path, radius, sides, steps, false);
}

MeshData Ribbon(std::span<const vec3> upper, std::span<const vec3> lower) {
    MeshData mesh;
    const int last = int(upper.size()) - 1;
    // Reads the points backwards, so that a ribbon given with rising x faces -z, like its normals.
    // Both lines need the same number of points.
    AddGrid(mesh, last, 1,
            [&](int column, int row) { return Point{(row ? upper : lower)[size_t(last - column)], {0, 0, -1}}; });
    return mesh;
}

MeshData Faceted(const MeshData& shape) {
    MeshData mesh;
    // Corners are no longer shared, so each triangle gets its own flat normal. Only places are
    // taken over; colours start afresh in AddCorner.
    for (size_t i = 0; i < shape.triangles.size(); i += 3)
        AddFace(mesh, {shape.vertices[shape.triangles[i]].place, shape.vertices[shape.triangles[i + 1]].place,
                       shape.vertices[shape.triangles[i + 2]].place});
    return mesh;
}

} // namespace Shape
