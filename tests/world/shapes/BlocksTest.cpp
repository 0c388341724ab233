/*
 * Checks the block models of every set for size and number of triangles. Sets differ in looks, but
 * their outlines must match, and a typical view of thirty blocks has to stay affordable.
 */
#include "world/shapes/Blocks.h"

#include "engine/base/Names.h"

#include <gtest/gtest.h>

namespace {

// A new set has to be added here, or neither test covers it.
constexpr BlockSet sets[] = {BlockSet::Classic, BlockSet::Jetty, BlockSet::Tape,  BlockSet::Piano,
                             BlockSet::Lantern, BlockSet::Glass, BlockSet::Cloud, BlockSet::Stars};

size_t Triangles(const MeshData& mesh) { return mesh.triangles.size() / 3; }

} // namespace

TEST(Blocks, HaveTheSameSizeInEverySet) {
    struct Case {
        BlockKind kind;
        // Opposite corners of the outline before stretching. The top of the first three kinds is
        // at 0, and the wall rises to 1.
        vec3 from, to;
    };
    const Case cases[] = {
        {BlockKind::DefaultBlock, {-2.4f, -0.8f, -1.5f}, {2.4f, 0, 1.5f}},
        {BlockKind::LongBlock, {-6.5f, -0.9f, -1.8f}, {6.5f, 0, 1.8f}},
        {BlockKind::LongHead, {-2.4f, -0.8f, -2.55f}, {2.4f, 0, 2.55f}},
        {BlockKind::MoveWall, {-7.5f, -0.7f, -0.31f}, {7.5f, 1, 0.31f}},
    };
    for (const BlockSet set : sets)
        for (const Case& block : cases)
            for (const Detail detail : {Detail::Near, Detail::Middle, Detail::Far}) {
                SCOPED_TRACE(fmt::format("{} {} {}", Names::Of(set), Names::Of(block.kind), Names::Of(detail)));
                // Starts inside out, with values beyond any expected corner, so the first vertex
                // replaces both.
                vec3 from(99), to(-99);
                for (const auto& vertex : Blocks::Body(block.kind, BlockState::Rest, detail, set).vertices) {
                    from = glm::min(from, vertex.place);
                    to = glm::max(to, vertex.place);
                }
                // The expected corners are multiplied by the kind's stretch, so the table above
                // stays valid if a stretch changes.
                const vec3 scale = Blocks::StretchOf(block.kind);
                // black keys stick out, and jetties are a little shorter
                const float tolerance = set == BlockSet::Classic ? 0.01f : 0.15f;
                EXPECT_LT(glm::distance(block.from, from * scale), tolerance);
                EXPECT_LT(glm::distance(block.to, to * scale), tolerance);
            }
}

TEST(Blocks, ThirtyBlocksStayWithinTheTriangleLimit) {
    for (const BlockSet set : sets) {
        // Counts the body and the marks on it, since both are drawn for a block.
        const auto block = [&](Detail detail) {
            return Triangles(Blocks::Body(BlockKind::DefaultBlock, BlockState::Rest, detail, set)) +
                   Triangles(Blocks::Marks(BlockKind::DefaultBlock, detail, set));
        };
        // 5 near, 8 middle and 17 far blocks make 30, so a block may use 200 triangles on average.
        // Near ones may use more if far ones use less.
        EXPECT_LE(5 * block(Detail::Near) + 8 * block(Detail::Middle) + 17 * block(Detail::Far), 6000u)
            << Names::Of(set) << ": " << block(Detail::Near) << ", " << block(Detail::Middle) << ", "
            << block(Detail::Far);
    }
}
