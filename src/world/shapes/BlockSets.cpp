/*
 * Builds the meshes of the blocks in eight styles. BlockStyle::Of picks a row of function pointers
 * and colours, and those functions append geometry to a MeshBuilder. Bodies fill the slab
 * downwards from y 0, while flat decoration on top lies a few hundredths above it so that it
 * doesn't coincide with the surface. A body and its trim share no state: they derive counts and
 * insets from the same formulas, so a change in one has to be matched in the other. Shades mostly
 * come from BlockPiece::Light, and several bodies fall back to a plain box at far detail.
 */
#include "world/shapes/BlockSets.h"

namespace {

using Blocks::plateReach; // trim must not cover the plate

/// Adds the boxes that a set is built from, shaded by their height within the block.
struct Boxes {
    MeshBuilder& builder;
    const BlockPiece& piece;

    // `top` is the centre of the box's upper face, measured in the block, whose own top is at y 0.
    void Add(vec3 size, vec3 top, float edge, float brightness) const {
        // `place` is relative to the centre of the box, so its height in the block is `top.y -
        // size.y / 2 + place.y`. A box as large as the block gets 0 at its foot and 1 at its top.
        // Faces that don't point clearly upwards, undersides included, count as sides.
        const auto shade = [this, size, top, brightness](vec3 place, vec3 normal) {
            const float height = 1 + (top.y + place.y - size.y / 2) / piece.size.y;
            return piece.Light(height, normal.y < 0.6f, brightness);
        };
        // Edges of 0.1 or less get at most one rounding step, since more would hardly show. At far
        // detail there are no steps, so even a box with an edge becomes a plain one.
        const int steps = edge > 0.1f ? piece.steps() : std::min(piece.steps(), 1);
        builder.Add(edge > 0 && steps > 0 ? Shape::RoundedBox(size, edge, steps) : Shape::Box(size),
                    At(top - vec3(0, size.y / 2, 0)), shade);
    }
};

/// The cross-section of a block at one height.
struct Contour {
    Outline outline; ///< anticlockwise, seen from above
    float height;
};

/// Returns the surface through all contours, from the lowest to the highest, with a flat top. All contours need the
/// same number of corners.
MeshData Loft(const std::vector<Contour>& contours) {
    // Needs at least two contours, because the normals come from the difference between
    // neighbouring levels. The corners are stored level by level, so corner i of a level has the
    // index `level * count + i`. The underside stays open.
    MeshData mesh;
    const size_t count = contours.front().outline.size();
    const auto place = [&](size_t level, size_t i) {
        const vec2 at = contours[level].outline[i % count];
        // The outline's y becomes -z, just as in AddFlat, so the same outline can serve for a body
        // and for the flat frame on top of it.
        return vec3(at.x, contours[level].height, -at.y);
    };
    for (size_t level = 0; level < contours.size(); ++level)
        for (size_t i = 0; i < count; ++i) {
            // Adding `count - 1` steps back by one corner without going below zero in unsigned
            // arithmetic; `place` wraps it around.
            const vec3 along = place(level, i + 1) - place(level, i + count - 1);
            // The lowest and highest levels have a neighbour on one side only, so they use
            // themselves as the other. The cross product points outwards only if the outline is
            // anticlockwise and the levels rise.
            const size_t above = std::min(level + 1, contours.size() - 1), below = level ? level - 1 : 0;
            mesh.vertices.push_back({place(level, i),
                                     glm::normalize(glm::cross(along, place(above, i) - place(below, i))),
                                     vec4(1, 1, 1, 0)});
        }
    for (size_t level = 1; level < contours.size(); ++level)
        for (size_t i = 0; i < count; ++i) {
            const auto low = uint32_t((level - 1) * count), high = uint32_t(level * count);
            const auto here = uint32_t(i), next = uint32_t((i + 1) % count);
            mesh.triangles.insert(mesh.triangles.end(),
                                  {low + here, low + next, high + next, low + here, high + next, high + here});
        }
    // The centre of the top comes right after the highest contour, so that contour's corners start
    // at `middle - count`. The fan reuses them, which works as long as every corner can be seen
    // from the centre.
    const auto middle = uint32_t(mesh.vertices.size());
    mesh.vertices.push_back({{0, contours.back().height, 0}, {0, 1, 0}, vec4(1, 1, 1, 0)});
    for (uint32_t i = 0; i < count; ++i)
        mesh.triangles.insert(mesh.triangles.end(), {middle, middle - uint32_t(count) + i,
                                                     middle - uint32_t(count) + (i + 1) % uint32_t(count)});
    return mesh;
}

// Turning by -90 degrees around x makes a flat mesh face upwards and sends its y to -z. `turn` is
// in degrees and spins the mesh within its plane.
void AddFlat(MeshBuilder& builder, const MeshData& flat, vec3 place, float grey = 1, float turn = 0) {
    builder.Add(flat, At(place, {-90, 0, turn}), {vec3(grey), 1});
}

Outline Rounded(vec2 size, float radius) { return Outlines::RoundedRectangle(size, radius, 3); }

/// Adds a thin line around the top.
void AddRim(MeshBuilder& builder, vec3 size, float width = 0.06f, vec3 colour = {0.74f, 0.78f, 0.86f}) {
    // The line starts 0.13 inside each edge. Taking the width off the corner radius as well keeps
    // the line equally wide around the corners, so `width` has to stay below 0.26.
    const vec2 outer(size.x - 0.26f, size.z - 0.26f);
    builder.Add(Shape::Frame(Outlines::RoundedRectangle(outer, 0.26f),
                             Outlines::RoundedRectangle(outer - 2 * width, 0.26f - width)),
                At({0, 0.02f, 0}, {-90, 0, 0}), {colour, 1});
}

// ------------------------------------------------------------------------------------------------ Classic

void Classic(MeshBuilder& builder, const BlockPiece& piece) {
    // The edge is wide enough for all rounding steps: two at near detail, one at middle and a
    // plain box at far. That is why there is no separate case for far detail.
    Boxes{builder, piece}.Add(piece.size, vec3(0), 0.24f, 1);
}

/// Adds a thin line around the top. `SmallLongBlock` also gets one bar on each side of the plate, `LongBlock` three.
void ClassicTrim(MeshBuilder& builder, const BlockPiece& piece) {
    const float depth = piece.size.z - 0.8f;
    for (const float side : {-1.0f, 1.0f}) {
        if (piece.kind == BlockKind::SmallLongBlock)
            AddFlat(builder, Shape::Flat(Rounded({0.2f, depth - 0.2f}, 0.09f)), {side * 1.9f, 0.025f, 0}, 0.9f);
        if (piece.kind != BlockKind::LongBlock) continue;
        // The bars lie 2.3, 3.55 and 4.8 from the middle and get darker outwards: 0.93, 0.86 and
        // 0.79.
        for (int i = 0; i < 3; ++i) {
            const float step = float(i);
            AddFlat(builder, Shape::Flat(Rounded({0.22f, depth - 0.5f}, 0.1f)),
                    {side * (2.3f + step * 1.25f), 0.025f, 0}, 0.93f - step * 0.07f);
        }
    }
    AddRim(builder, piece.size);
}

// ------------------------------------------------------------------------------------------------ Jetty

int BoardCount(float depth) { return std::max(2, int(std::round(depth / 0.74f))); }

/// Adds boards of slightly different sizes across two beams.
void Jetty(MeshBuilder& builder, const BlockPiece& piece) {
    const vec3 size = piece.size;
    const Boxes boxes{builder, piece};
    if (piece.detail == Detail::Far) return boxes.Add(size, vec3(0), 0, 0.92f);
    // Boards are about 0.74 deep, stretched to fill the block exactly: a depth of 3 gives 4 boards
    // of 0.75. JettyTrim calls the same function, so its nails stay centred on the boards.
    const int boards = BoardCount(size.z);
    // The limit of half the height leaves room for the beams under a low block.
    const float width = size.z / float(boards), thickness = std::min(0.36f, size.y * 0.5f), rise = 0.05f;
    constexpr float tones[] = {1, 0.9f, 0.98f, 0.87f, 0.94f}, shorter[] = {0, 0.1f, 0.03f, 0.12f, 0.05f};
    // This darker slab shows through the gaps between the boards. Its top is `rise` below theirs
    // and its underside is at `-thickness`, where the beams begin.
    boxes.Add({size.x - 0.24f, thickness - rise, size.z - 0.02f}, {0, -rise, 0}, 0, piece.isBright ? 0.7f : 0.42f);
    for (int i = 0; i < boards; ++i) {
        // The extra 0.02 sinks the thin boards into the slab, so that no slit opens below them.
        const float height = i == 0 ? thickness : rise + 0.02f; // only the front board's thickness is visible
        boxes.Add({size.x - shorter[i % 5], height, width - 0.1f}, {0, 0, -size.z / 2 + width * (float(i) + 0.5f)}, 0,
                  tones[i % 5]);
    }
    // The beams reach from the underside of the boards to the foot of the block. JettyTrim uses
    // the same 0.75 from the ends to put its nails above them.
    for (const float side : {-1.0f, 1.0f})
        boxes.Add({0.62f, size.y - thickness, size.z - 0.16f}, {side * (size.x / 2 - 0.75f), -thickness, 0}, 0,
                  piece.isBright ? 0.9f : 0.75f);
}

void JettyTrim(MeshBuilder& builder, const BlockPiece& piece) { // nails
    const int boards = BoardCount(piece.size.z);
    const float width = piece.size.z / float(boards);
    for (int i = 0; i < boards; ++i)
        for (const float side : {-1.0f, 1.0f})
            AddFlat(builder, Shape::Flat(Outlines::Circle(0.075f, 6)),
                    {side * (piece.size.x / 2 - 0.75f), 0.02f, -piece.size.z / 2 + width * (float(i) + 0.5f)}, 0.9f);
}

// ------------------------------------------------------------------------------------------------ Tape

/// The two reels of a tape.
struct Reels {
    float x; ///< distance from the middle of the block
    float radius;
};

Reels ReelsOf(vec3 size) {
    return {(plateReach + size.x / 2 - 0.1f) / 2,
            std::min({0.5f * (size.z - 0.9f), 0.35f * (size.x / 2 - plateReach), 0.85f})};
}

/// Adds a cassette: a dark shell with a bright label.
void Tape(MeshBuilder& builder, const BlockPiece& piece) {
    const vec3 size = piece.size;
    const Boxes shell{builder, piece};
    shell.Add(size, vec3(0), 0.16f, piece.isBright ? 0.94f : 0.66f);
    if (piece.detail == Detail::Far) return;
    const vec2 label(size.x - 0.5f, size.z - 0.5f);
    // The label is flat and at full height, so one value does for all its corners: at height 1 the
    // foot has no influence, which leaves white times 1.05.
    const vec4 light = piece.Light(1, false, 1.05f);
    builder.Add(Shape::Flat(Rounded(label, 0.14f)), At({0, 0.012f, 0}, {-90, 0, 0}), [=](vec3, vec3) { return light; });
}

void TapeTrim(MeshBuilder& builder, const BlockPiece& piece) {
    const vec3 size = piece.size;
    const auto [x, radius] = ReelsOf(size);
    for (const float side : {-1.0f, 1.0f}) {
        if (radius > 0.2f) {
            const vec3 place(side * x, 0.025f, 0);
            AddFlat(builder, Shape::Flat(Outlines::Circle(radius, 18)), place, 0.3f);
            // The ring and the star lie 0.01 above the dark disc, because they would flicker in
            // the same plane. The star's radius of 0.46 keeps it inside the ring, which starts at
            // 0.7.
            AddFlat(builder, Shape::Frame(Outlines::Circle(radius * 0.98f, 18), Outlines::Circle(radius * 0.7f, 18)),
                    place + vec3(0, 0.01f, 0), 0.95f);
            AddFlat(builder, Shape::Flat(Outlines::Star(radius * 0.46f, 0.5f, 6)), place + vec3(0, 0.01f, 0), 0.9f);
        }
        // The screws don't depend on the reels. They cover 0.07 to 0.19 from the edges, on the
        // strip of shell around the label, which starts at 0.25.
        for (const float end : {-1.0f, 1.0f}) // screws
            AddFlat(builder, Shape::Flat(Outlines::Circle(0.06f, 6)),
                    {side * (size.x / 2 - 0.13f), 0.02f, end * (size.z / 2 - 0.13f)}, 0.6f);
    }
    if (size.z > 2) // lines of writing
        for (const float side : {-1.0f, 1.0f})
            AddFlat(builder, Shape::Flat(Outlines::Rectangle({size.x / 2 - plateReach - 0.75f, 0.07f})),
                    {side * x, 0.02f, size.z / 2 - 0.5f}, 0.62f);
}

void TapeHit(MeshBuilder& builder, const BlockPiece& piece) {
    TapeTrim(builder, piece);
    AddRim(builder, piece.size, 0.1f, vec3(1));
}

// ------------------------------------------------------------------------------------------------ Piano

/// Adds piano keys on a lacquered board. There are no black keys where the plate goes.
void Piano(MeshBuilder& builder, const BlockPiece& piece) {
    const vec3 size = piece.size;
    const Boxes boxes{builder, piece};
    if (piece.detail == Detail::Far) return boxes.Add(size, vec3(0), 0, 0.96f);
    const float thickness = std::min(0.34f, size.y * 0.45f);
    // The board's top is 0.6 of a key's thickness below y 0, so the keys stand in it with the
    // remaining 0.4. Its foot still ends at `-size.y`.
    boxes.Add(size - vec3(0, thickness * 0.6f, 0), {0, -thickness * 0.6f, 0}, 0.1f, piece.isBright ? 0.62f : 0.3f);
    // Setting the lowest bit makes the number odd, so that one key is centred at x 0. A width of
    // 5.52 gives 8 and therefore 9 keys.
    const int keys = std::max(5, int(std::round(size.x / 0.69f)) | 1);
    const float width = (size.x - 0.16f) / float(keys);
    for (int i = 0; i < keys; ++i)
        boxes.Add({width - 0.075f, thickness, size.z - 0.16f}, {width * (float(i) - float(keys - 1) / 2), 0, 0}, 0, 1);
    // A black key sits on the line between key i and the next, so there is one place fewer than
    // there are white keys.
    for (int i = 0; i < keys - 1; ++i) {
        const float x = width * (float(i) + 0.5f - float(keys - 1) / 2);
        // Adding 7 before subtracting keeps the remainder from being negative. With 9 keys, i = 4
        // gives 10 % 7 = 3, which is F, and i = 0 gives 6, which is B.
        const int note = (i + 7 - (keys / 2) % 7 + 3) % 7; // 0 is C; the key in the middle is F
        const bool hasBlackKey = note != 2 && note != 6;   // there is none after E and B
        // 0.18 is half the width of a black key, so its edge and not just its middle stays clear
        // of the plate.
        if (std::abs(x) < plateReach + 0.18f || !hasBlackKey) continue;
        // Black keys rise 0.1 above y 0 and lie towards the back. Their upper parts have a height
        // above 1, which Light clamps.
        boxes.Add({0.36f, 0.2f, size.z * 0.54f}, {x, 0.1f, size.z * 0.2f}, 0, piece.isBright ? 0.5f : 0.24f);
    }
}

// ------------------------------------------------------------------------------------------------ Lantern

/// Adds folded paper, lit from inside.
void Lantern(MeshBuilder& builder, const BlockPiece& piece) {
    const vec3 size = piece.size;
    if (piece.detail == Detail::Far) return Boxes{builder, piece}.Add(size, vec3(0), 0, 1);
    // Each fold is sampled `bends` times. LanternTrim computes its number of lamps with the same
    // formula, which puts one lamp in the middle of each fold.
    const int folds = std::max(6, int(std::round(size.x / 0.6f))), bends = piece.isNear() ? 5 : 3;
    const float width = size.x / float(folds), depth = std::min(0.13f, size.y * 0.2f);
    Outline across; // the cross-section of the folds, seen from the front
    // The first pass runs along the underside from left to right and the second along the top from
    // right to left, so together they make one loop.
    for (const float side : {-1.0f, 1.0f})
        for (int i = 0; i < folds * bends; ++i) {
            // `t` counts folds. `fold` is 0 in a crease, where the paper is pulled in by `depth`,
            // and nearly 1 halfway between creases. The square root makes the ridges round and the
            // creases sharp.
            const float t = float(i) / float(bends), fold = std::abs(std::sin(glm::pi<float>() * t));
            across.emplace_back(-side * (width * t - size.x / 2), side * (size.y / 2 - depth * (1 - std::sqrt(fold))));
        }
    const auto paper = [&piece, size, depth](vec3 place, vec3 normal) {
        // Recovers the position between crease (0) and ridge (1) from the height, so that the
        // creases on top are darker: 0.8 against 1.
        const float fold = glm::clamp((place.y - size.y / 2 + depth) / depth, 0.0f, 1.0f);
        vec4 light = piece.Light(place.y > 0 ? 0.8f + 0.2f * fold : 0.5f, normal.z < -0.5f, 1);
        // The constant replaces the fall-off towards the foot that Light puts in the fourth
        // component. 0.5 is what Light returns at the very top.
        light.w = 0.5f;
        return light;
    };
    builder.Add(Shape::Prism(across, size.z), At({0, -size.y / 2, 0}), paper);
}

/// Adds a string of small lamps along the front.
void LanternTrim(MeshBuilder& builder, const BlockPiece& piece) {
    constexpr vec3 colours[] = {{1, 0.66f, 0.4f}, {1, 0.95f, 0.88f}, {0.5f, 1, 0.8f}, {1, 0.95f, 0.88f}};
    const vec3 size = piece.size;
    const int lamps = std::max(6, int(std::round(size.x / 0.6f)));
    const float drop = std::min(0.24f, size.y * 0.34f);
    for (int i = 0; i < lamps; ++i) {
        const float t = (float(i) + 0.5f) / float(lamps);
        // The string hangs in three arcs, lowest at 1/6, 1/2 and 5/6 of the width.
        const float hang = 0.08f * std::abs(std::sin(3 * glm::pi<float>() * t));
        // The lamps are turned by 180 degrees to face -z and float 0.02 in front of the block.
        builder.Add(Shape::Flat(Outlines::Circle(0.12f, 7)),
                    At({size.x * (t - 0.5f), -drop - hang, -size.z / 2 - 0.02f}, {0, 180, 0}),
                    {piece.isBright ? vec3(1) : colours[i % 4], 1});
    }
}

// ------------------------------------------------------------------------------------------------ Glass

/// Returns the outline of a cut gem: an octagon with extra corners on its long sides.
Outline GemOutline(vec3 block, float inset) {
    // Neither the cut corner nor `parts` depends on `inset`. Outlines of the same block therefore
    // have the same number of corners, which Loft requires. A width of 6 gives 4 parts and 2 * 5 +
    // 4 = 14 corners.
    const float corner = std::min(0.62f, block.z * 0.24f);
    const vec2 half = vec2(block.x, block.z) / 2.0f - inset;
    const int parts = std::max(2, int(std::round(block.x / 1.5f)));
    Outline outline;
    // Adds one long side from corner to corner. `direction` reverses it for the second side, which
    // keeps the whole outline anticlockwise.
    const auto side = [&](float y, float direction) {
        for (int i = 0; i <= parts; ++i)
            outline.emplace_back(direction * (half.x - corner) * (2 * float(i) / float(parts) - 1), y);
    };
    side(-half.y, 1);
    outline.emplace_back(half.x, -half.y + corner);
    outline.emplace_back(half.x, half.y - corner);
    side(half.y, -1);
    outline.emplace_back(-half.x, half.y - corner);
    outline.emplace_back(-half.x, -half.y + corner);
    return outline;
}

/// Returns how far the flat top is inset from the edge.
float TopInset(vec3 block) { return std::min(0.4f, block.z * 0.15f); }

/// Adds a cut gem whose facets all catch the light differently.
void Glass(MeshBuilder& builder, const BlockPiece& piece) {
    const vec3 size = piece.size;
    if (piece.detail == Detail::Far) return Boxes{builder, piece}.Add(size, vec3(0), 0, 1);
    const float inset = TopInset(size);
    // The stone is widest at half its height and narrows towards the foot and the flat top. Only
    // the middle contour reaches the full size of the block.
    const MeshData stone = Shape::Faceted(Loft({{GemOutline(size, 0.65f * inset), -size.y},
                                                {GemOutline(size, 0), -size.y * 0.5f},
                                                {GemOutline(size, inset), 0}}));
    const vec3 toLight = glm::normalize(vec3(-0.5f, 0.62f, -0.6f));
    builder.Add(stone, mat4(1), [&piece, size, toLight](vec3 place, vec3 normal) {
        const float facing = 0.5f + 0.5f * glm::dot(normal, toLight);
        // The value depends on nothing but the normal, so a facet has one even sparkle, and it is
        // the same each time the mesh is built.
        const float fire = 0.5f + 0.5f * std::sin(9 * normal.x + 5 * normal.z); // how much the facet sparkles, 0 to 1
        const bool isTop = normal.y > 0.97f;
        const float height = 1 + place.y / size.y;
        vec4 light = piece.Light(0.6f + 0.4f * height, false,
                                 isTop ? (piece.isBright ? 1 : 0.82f) : 0.38f + 0.5f * facing + 0.5f * fire * fire);
        // The flat top stays at a calm 0.5, while the other facets vary between 0.35 and 0.9.
        light.w = isTop ? 0.5f : 0.35f + 0.55f * fire * facing;
        return light;
    });
}

/// Adds light along the edges of the flat top.
void GlassTrim(MeshBuilder& builder, const BlockPiece& piece) {
    // Uses the inset of the body, so the line starts exactly at the edge of the flat top and runs
    // 0.05 inwards.
    const float inset = TopInset(piece.size);
    builder.Add(Shape::Frame(GemOutline(piece.size, inset), GemOutline(piece.size, inset + 0.05f)),
                At({0, 0.012f, 0}, {-90, 0, 0}), {0.95f, 1});
    // `side` is applied to both x and z, which picks two diagonally opposite corners.
    if (piece.isNear()) // sparkles in two corners
        for (const float side : {-1.0f, 1.0f})
            AddFlat(builder, Shape::Flat(Outlines::Star(0.26f, 0.22f, 4)),
                    {side * (piece.size.x / 2 - inset - 0.3f), 0.02f, side * (piece.size.z / 2 - inset - 0.3f)});
}

// ------------------------------------------------------------------------------------------------ Cloud

/// The outline of a rounded rectangle around the origin, as a path.
struct RoundedPath {
    vec2 half;    ///< half the width and depth
    float corner; ///< radius of the corners

    // Derived from `corner`, which has to be declared first. Leave it out when creating a path.
    float cornerLength = glm::pi<float>() / 2 * corner;
    float length() const { return 4 * (half.x + half.y - 2 * corner + cornerLength); }

    /// Returns the point after a distance along the path, moved outwards by `out`.
    vec2 At(float distance, float out) const {
        // The path starts where the straight part of the -y side begins and runs anticlockwise. It
        // needs a `distance` of at least 0 and a `corner` no larger than either half. With half
        // (3, 2) and corner 1, a distance of 4.5 uses up the first straight of 4 and ends 0.5
        // radians into the corner around (2, -1).
        vec2 ahead(1, 0), begin(corner - half.x, -half.y);
        for (int side = 0;; ++side) {
            const vec2 outwards(ahead.y, -ahead.x);
            const float straight = 2 * (half[side % 2] - corner);
            if (distance <= straight) return begin + ahead * distance + outwards * out;
            distance -= straight;
            const vec2 centre = begin + ahead * straight - outwards * corner;
            // The last corner takes whatever is left, so a distance slightly above the length from
            // rounding still ends the loop.
            if (distance <= cornerLength || side == 3) {
                const float angle = distance / corner;
                return centre + (outwards * std::cos(angle) + ahead * std::sin(angle)) * (corner + out);
            }
            distance -= cornerLength;
            // The next side starts where the corner ends, a quarter turn further.
            begin = centre + ahead * corner;
            ahead = -outwards;
        }
    }
};

/// Adds a cushion with soft bumps all around.
void Cloud(MeshBuilder& builder, const BlockPiece& piece) {
    const vec3 size = piece.size;
    if (piece.detail == Detail::Far) return Boxes{builder, piece}.Add(size, vec3(0), 0, 1);
    // The path is drawn in by `puff`, so that the largest bumps just reach the edge of the block.
    // The limits of 0.2 and 0.3 also keep the corner radius within half the depth: 0.5 - 0.2 =
    // 0.3.
    const float puff = std::min(0.55f, size.z * 0.2f);
    const RoundedPath edge{vec2(size.x, size.z) / 2.0f - puff, std::min(0.75f, size.z * 0.3f)};
    // Gives an even number of bumps, at least 8 and about 1.65 long. Their number is fixed before
    // any contour is made, so all contours match corner by corner.
    const int bumps = 2 * std::max(4, int(std::round(edge.length() / 3.3f))), steps = piece.isNear() ? 7 : 3;
    const auto outline = [&](float out) {
        Outline result;
        for (int i = 0; i < bumps * steps; ++i) {
            // The offset of half a step samples each bump symmetrically and avoids zero. With 7
            // steps, `bump` goes from 0.47 up to 1 in the middle and back.
            const float bump = std::sqrt(std::sin(glm::pi<float>() * (float(i % steps) + 0.5f) / float(steps)));
            result.push_back(edge.At(edge.length() * float(i) / float(bumps * steps), out * bump));
        }
        return result;
    };
    // The cushion bulges most just below half its height. Negative values pull the foot and the
    // top inside the path.
    const MeshData cushion = Loft({{outline(-0.5f * puff), -size.y},
                                   {outline(0.55f * puff), -0.86f * size.y},
                                   {outline(puff), -0.52f * size.y},
                                   {outline(0.72f * puff), -0.2f * size.y},
                                   {outline(0.1f * puff), -0.04f * size.y},
                                   {outline(-0.6f * puff), 0}});
    builder.Add(cushion, mat4(1), [&piece, size](vec3 place, vec3 normal) {
        const float height = 1 + place.y / size.y;
        vec4 light = piece.Light(0.45f + 0.55f * height, false, 0.8f + 0.22f * normal.y);
        light.w = 0.42f;
        return light;
    });
}

void CloudHit(MeshBuilder& builder, const BlockPiece& piece) {
    // These limits are 1.6 times those of `puff` in Cloud, but are split between two sides. At
    // most, the rim moves in by 0.44 and starts 0.57 from the edge of the block.
    const float inset = std::min(0.88f, piece.size.z * 0.32f);
    AddRim(builder, piece.size - vec3(inset, 0, inset), 0.09f, vec3(1));
}

// ------------------------------------------------------------------------------------------------ Stars

/// Adds a dark block with a bright foot and a line of light around its top.
void Stars(MeshBuilder& builder, const BlockPiece& piece) {
    const vec3 size = piece.size;
    // Unlike Light, this gets brighter towards the foot. Halfway up, `dawn` is 0.5 to the power of
    // 1.6, about 0.33. Bright blocks use Light instead, because their colour has to stay readable.
    const auto night = [&piece, size](vec3 place, vec3 normal) {
        const float height = place.y / size.y + 0.5f;
        if (piece.isBright) return piece.Light(height, normal.y < 0.6f, 0.95f);
        const float dawn = std::pow(1 - height, 1.6f);
        return vec4(glm::mix(vec3(0.34f, 0.34f, 0.46f), vec3(0.95f), dawn), 0.25f + 0.7f * dawn);
    };
    builder.Add(Shape::RoundedBox(size, 0.2f, piece.steps()), At({0, -size.y / 2, 0}), night);
    // The added 0.12 moves the line outwards, to 0.07 from the edge. Bright blocks get their rim
    // from StarsTrim instead.
    if (piece.detail != Detail::Far && !piece.isBright)
        AddRim(builder, size + vec3(0.12f, 0, 0.12f), 0.075f, vec3(1.25f));
}

void StarsTrim(MeshBuilder& builder, const BlockPiece& piece) {
    const vec3 size = piece.size;
    if (piece.isBright) AddRim(builder, size, 0.1f, vec3(1));
    // The stars are placed in fractions of this space beside the plate. If it is too small, they
    // are left out, but the rim above stays.
    const float room = size.x / 2 - plateReach - 0.3f, depth = size.z - 0.7f;
    if (room < 0.4f || depth < 0.5f) return;
    // the same six stars on both sides, rotated by 180 degrees
    constexpr vec3 sky[] = {{0.12f, 0.3f, 1},   {0.36f, 0.02f, 0.6f},  {0.6f, 0.26f, 0.8f},
                            {0.9f, 0.1f, 1.1f}, {0.78f, -0.34f, 0.6f}, {0.3f, -0.36f, 0.7f}};
    for (const float side : {-1.0f, 1.0f}) {
        vec2 last(0);
        for (int i = 0; i < int(std::size(sky)); ++i) {
            const vec3 star = sky[i];
            const vec2 at(side * (plateReach + 0.18f + star.x * room), side * star.y * depth);
            AddFlat(builder, Shape::Flat(Outlines::Star(0.15f * star.z, 0.36f, 4)), {at.x, 0.035f, at.y}, 1, i * 20.0f);
            // The first star has nothing to connect to and the last stays single, so four lines
            // join the first five.
            if (i && i != 5) {
                const vec2 line = at - last;
                // The line is centred between two stars and lies just below them. Its y is negated
                // for the angle because `line.y` is a distance along z, and AddFlat turns a flat y
                // into -z.
                AddFlat(builder, Shape::Flat(Outlines::Rectangle({glm::length(line), 0.028f})),
                        {(at.x + last.x) / 2, 0.03f, (at.y + last.y) / 2}, 0.6f,
                        glm::degrees(std::atan2(-line.y, line.x)));
            }
            last = at;
        }
    }
}

} // namespace

vec4 BlockPiece::Light(float height, bool isSide, float brightness) const {
    // Callers may pass heights outside the range, and a negative one would make `std::pow` return
    // NaN.
    height = glm::clamp(height, 0.0f, 1.0f);
    // With the default foot of 0.34, half height gives 0.34 + 0.66 * 0.41 = 0.61, or 0.5 on a
    // side. The foot's hue fades out towards the top, where the colour is a plain grey.
    const float light =
        (foot.brightness + (1 - foot.brightness) * std::pow(height, 1.3f)) * (isSide ? 0.82f : 1) * brightness;
    return {light * glm::mix(vec3(1), foot.hue, 1 - height), 0.5f * (0.35f + 0.65f * height)};
}

const BlockStyle& BlockStyle::Of(BlockSet set) {
    const auto tinted = [](float white) { return Mix(Role::Block, Colours::white, white); };
    // Built on the first call and kept until the program ends, so the reference stays valid. The
    // rows are indexed by the value of `set` and must keep the order of BlockSet. Fields that a
    // row leaves out take the defaults of BlockStyle.
    static const BlockStyle styles[] = {
        {.body = Classic, .trim = ClassicTrim},
        {.body = Jetty, .trim = JettyTrim},
        {.body = Tape, .trim = TapeTrim, .hit = TapeHit},
        {.body = Piano, .base = tinted(0.22f), .glow = tinted(0.3f), .light = tinted(0.75f), .shine = 0.3f},
        {.body = Lantern, .trim = LanternTrim, .hit = LanternTrim, .glow = tinted(0.16f), .light = tinted(0.8f)},
        {.body = Glass,
         .trim = GlassTrim,
         .hit = GlassTrim,
         .glow = tinted(0.28f),
         .light = tinted(0.62f),
         .rim = 0.9f,
         .shine = 0.8f},
        {.body = Cloud, .hit = CloudHit, .base = tinted(0.3f), .glow = tinted(0.34f), .light = tinted(0.7f)},
        {.body = Stars, .trim = StarsTrim, .hit = StarsTrim, .light = tinted(0.5f), .rim = 0.6f},
    };
    return styles[size_t(set)];
}
