/*
 * Checks that the camera follows its target closely, without jerks, and at much the same pace at
 * any frame rate.
 */
#include "world/SoftFollow.h"

#include <gtest/gtest.h>

TEST(SoftFollow, KeepsUpWithItsTargetAndStopsSmoothly) {
    constexpr float speed = 17 / 60.0f;
    SoftFollow camera;
    float target = 0, before = 0, moved = 0;
    for (int frame = 0; frame < 400; ++frame) {
        if (frame < 200) target += speed; // the target moves steadily, stops, and finally jumps back
        if (frame == 300) target -= 6;
        camera.Follow(target, 1 / 60.0f);
        if (frame == 199) EXPECT_NEAR(target, camera.place, 0.01f);
        // Compares this frame's step with the previous one, so it limits changes of speed rather
        // than speed. Even the jump of 6 must be taken up gradually.
        EXPECT_LT(std::abs(camera.place - before - moved), 0.4f * speed) << frame;
        moved = camera.place - before;
        before = camera.place;
    }
    EXPECT_NEAR(target, camera.place, 0.01f);
}

TEST(SoftFollow, IsEquallyFastOnEveryScreen) {
    const auto placeAfterJump = [](int framesPerSecond) {
        SoftFollow camera;
        // A fifth of a second at each rate, for example 12 frames at 60 and 29 at 145. All the
        // rates divide by 5, so the times are equal.
        for (int frame = 0; frame < framesPerSecond / 5; ++frame) camera.Follow(10, 1 / float(framesPerSecond));
        return camera.place;
    };
    for (const int framesPerSecond : {30, 75, 145, 240})
        EXPECT_NEAR(placeAfterJump(60), placeAfterJump(framesPerSecond), 0.5f) << framesPerSecond;
}
