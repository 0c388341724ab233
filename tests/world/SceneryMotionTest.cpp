/*
 * Moves every kind of scenery past the ball, frame by frame, and checks that nothing visible
 * jumps.
 */
#include "world/SceneryMotion.h"

#include <gtest/gtest.h>

TEST(SceneryMotion, NothingJumpsWhileItIsVisible) {
    // 17 units per second. 6,000 frames cover almost 1,700 units, so the scenery starts 1,500
    // ahead and ends about 200 behind.
    constexpr float startDistance = 1500, unitsPerFrame = 17 / 60.0f;
    for (int kind = 0; kind <= int(MotionKind::Approach); ++kind)
        for (size_t spot = 0; spot < 4; ++spot) {
            const auto at = [&](int frame) {
                return SceneryMotion::NearBall(MotionKind(kind), spot,
                                               {30, 0, startDistance - unitsPerFrame * float(frame)}, frame / 60.0);
            };
            auto before = at(0);
            for (int frame = 1; frame < 6000; ++frame) {
                const auto now = at(frame);
                // A jump is allowed unless the scenery is visible in both frames, so it may change
                // place while it is tiny or dark.
                const bool isVisible = before.size * before.light > 0.1f && now.size * now.light > 0.1f;
                ASSERT_TRUE(!isVisible || glm::distance(before.shift, now.shift) < 1.5f)
                    << kind << " at " << frame / 60.0;
                before = now;
            }
        }
}
