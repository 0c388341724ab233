/*
 * Builds the scenery of each world in Worlds::all and checks where its pieces stand, how they
 * repeat and how much they cost to draw. The fixture takes an index as its parameter and builds a
 * fresh scenery for each test, so the tests share no state. Positions are tested on transformed
 * mesh corners or on spots, the limits on sums of triangles and pieces.
 */
#include "world/Worlds.h"
#include "world/shapes/RoadLamps.h"
#include "world/shapes/SceneryParts.h"

#include <gtest/gtest.h>

namespace {

class EveryWorld : public testing::TestWithParam<size_t> {
protected:
    // Must stay above `scenery`: members are initialised in the order of their declaration, and
    // Build is called through this reference.
    const World& world = Worlds::all[GetParam()];
    const Scenery scenery = world.Build();
};

/// Calls `visit` with every piece and each of its corners, in world coordinates.
template <class Visit>
void EachCorner(const std::vector<Piece>& pieces, Visit visit) {
    for (const Piece& piece : pieces)
        for (const Spot& spot : piece.spots) {
            const mat4 place = At(spot.place, spot.turn, spot.size);
            for (const auto& vertex : piece.mesh.vertices) visit(piece, vec3(place * vec4(vertex.place, 1)));
        }
}

size_t Triangles(const std::vector<Piece>& pieces) {
    size_t triangles = 0;
    for (const Piece& piece : pieces) triangles += piece.mesh.triangles.size() / 3 * piece.spots.size();
    return triangles;
}

} // namespace

TEST_P(EveryWorld, KeepsTheRoadClearAndStaysAboveTheWater) {
    EachCorner(scenery.near, [](const Piece& piece, vec3 corner) {
        // A failed ASSERT leaves only this call of the lambda, so the remaining corners are still
        // checked.
        if (corner.y > waterHeight + 0.1f) ASSERT_GT(std::abs(corner.x), 11) << piece.name;
        // leaping pieces without a reflection start under water
        const bool dives = piece.motion == MotionKind::Leap && piece.reflection == 0;
        if (!dives) ASSERT_GT(corner.y, waterHeight - 0.01f) << piece.name;
    });
    EachCorner(scenery.far, [](const Piece& piece, vec3 corner) {
        ASSERT_GT(corner.y, waterHeight - 0.01f) << piece.name;
        ASSERT_LT(corner.z, 700) << piece.name << " is beyond the far plane";
    });
}

TEST_P(EveryWorld, RepeatsWithoutOverlap) {
    constexpr float firstStar = 450; // rare pieces only appear after the first star
    for (const Piece& piece : scenery.near)
        for (const Spot& spot : piece.spots) {
            // A piece with a period of its own may start at 450 at the earliest, any other piece
            // at -18.
            const float begin = piece.period > 0 ? firstStar : -18;
            EXPECT_GE(spot.place.z, begin) << piece.name;
            EXPECT_LE(spot.place.z, begin + std::max(piece.period, Scenery::period)) << piece.name;
        }
}

TEST_P(EveryWorld, StaysWithinItsTriangleAndDrawCallLimits) {
    const size_t lamps = world.lamp().mesh.triangles.size() / 3 * 36;
    EXPECT_LE(Triangles(scenery.far) + Triangles(scenery.near) + lamps, 35000u);
    EXPECT_LE(scenery.far.size() + scenery.near.size(), 26u);
}

INSTANTIATE_TEST_SUITE_P(Scenery, EveryWorld, testing::Range(size_t(0), Worlds::all.size()));
