/*
 * Checks every named ball for its number of triangles and its lowest point.
 */
#include "world/shapes/Balls.h"

#include <gtest/gtest.h>

TEST(Balls, HaveFewTrianglesAndDoNotSinkIntoBlocks) {
    for (const std::string_view name : Balls::Names()) {
        SCOPED_TRACE(name);
        size_t triangles = 0;
        float lowest = 0;
        for (const BallPart& part : BallShape::Named(name).parts) {
            triangles += part.mesh.triangles.size() / 3;
            // Vertices are relative to their part's joint, so the joint's height is added to
            // compare all parts on one scale.
            for (const auto& vertex : part.mesh.vertices) lowest = std::min(lowest, part.joint.y + vertex.place.y);
        }
        EXPECT_LE(triangles, 5500u);
        EXPECT_GT(lowest, -1.1f) << "the ball would sink into the block";
    }
}
