#include "world/SceneryMotion.h"

#include <gtest/gtest.h>

using Kind = decltype(Piece::motion);

TEST(SceneryMotion, NothingJumpsWhileItCanBeSeen) {
    for (int kind = 0; kind <= int(Kind::Shoot); ++kind)
        for (size_t spot = 0; spot < 4; ++spot) {
            auto before = SceneryMotion::At(Kind(kind), spot, 0);
            for (int frame = 1; frame < 6000; ++frame) {
                const auto now = SceneryMotion::At(Kind(kind), spot, frame / 60.0);
                const bool seen = before.size * before.light > 0.1f && now.size * now.light > 0.1f;
                ASSERT_TRUE(!seen || glm::distance(before.shift, now.shift) < 1.5f) << kind << " at " << frame / 60.0;
                before = now;
            }
        }
}
