/*
 * Feeds frames of finger positions into the steering and checks where the ball ends up. The helper
 * keeps the ball's place between frames, since the steering takes it and returns the new one.
 * `Move` plays one frame, and `Rest` plays enough of them for the ball to reach its target.
 */
#include "level/Steering.h"

#include <gtest/gtest.h>

namespace {

/// A ball on a screen 1000 pixels wide. Dragging a finger by 100 pixels moves the ball 3 units.
struct Screen {
    Steering steering;
    float x = 0;

    void Move(std::initializer_list<Finger> fingers, float seconds = 1 / 60.0f) {
        // The 7 is the edge of the road and the 30 is the speed: 100 of 1000 pixels times 30 gives
        // 3 units.
        x = steering.Move({fingers.begin(), fingers.size()}, 1000, x, 7, 30, seconds);
    }
    void Rest(std::initializer_list<Finger> fingers) {
        for (int i = 0; i < 60; ++i) Move(fingers);
    }
};

} // namespace

TEST(Steering, TheBallFollowsOneFingerAtATime) {
    Screen screen;
    screen.Move({{0, {500, 0}, Finger::Began}});
    screen.Move({{0, {600, 0}, Finger::Moved}});
    EXPECT_NEAR(0.9f, screen.x, 0.001f); // the ball moves 30% of the distance in the first frame
    // Finger 1 comes first in the list, but finger 0 began the drag and keeps the ball until it is
    // lifted.
    screen.Rest({{1, {100, 0}, Finger::Moved}, {0, {600, 0}, Finger::Stationary}});
    EXPECT_NEAR(3, screen.x, 0.001f);
    screen.Move({{1, {200, 0}, Finger::Moved}, {0, {600, 0}, Finger::Ended}});
    screen.Rest({{1, {300, 0}, Finger::Moved}});
    EXPECT_NEAR(3, screen.x, 0.001f); // the other finger takes over without moving the ball
    // Finger 1 took over at 300, so going back to 200 is a drag of -100 pixels, from 3 to 0.
    screen.Rest({{1, {200, 0}, Finger::Moved}});
    EXPECT_NEAR(0, screen.x, 0.001f);
}

TEST(Steering, DoesNotDependOnTheFrameRate) {
    Screen even, uneven;
    for (Screen* screen : {&even, &uneven}) {
        screen->Move({{0, {500, 0}, Finger::Began}});
        screen->Move({{0, {700, 0}, Finger::Moved}});
    }
    // Three frames of 1/60 second last as long as the two uneven ones, 0.05 seconds. A fixed share
    // of the way per frame would fail here.
    for (int frame = 0; frame < 3; ++frame) even.Move({{0, {700, 0}, Finger::Stationary}});
    uneven.Move({{0, {700, 0}, Finger::Stationary}}, 0.035f);
    uneven.Move({{0, {700, 0}, Finger::Stationary}}, 0.015f);
    EXPECT_NEAR(even.x, uneven.x, 0.001f);
}

TEST(Steering, AQuickFlickMovesTheBallAllTheWay) {
    Screen screen;
    screen.Move({{0, {500, 0}, Finger::Began}});
    screen.Move({{0, {600, 0}, Finger::Ended}});
    // No finger is left, but the ball still has to cover the distance of the last move.
    screen.Rest({});
    EXPECT_NEAR(3, screen.x, 0.001f);
}

// The path goes 100 pixels sideways and 700 down. Such a steep move must not count for the mouse,
// while the same path with a finger steers by the full 3 units.
TEST(Steering, TheMouseReachesThePauseButtonWithoutSteering) {
    constexpr int mouse = 0, finger = 1;
    for (const auto& [id, expected] : {std::pair(mouse, 0.0f), {finger, 3.0f}}) {
        Screen screen;
        screen.Move({{id, {500, 200}, Finger::Began}});
        // The limit is above 1 so that rounding in the sum can't drop the last step.
        for (float part = 0.1f; part < 1.05f; part += 0.1f)
            screen.Move({{id, {500 + 100 * part, 200 + 700 * part}, Finger::Moved}});
        screen.Rest({{id, {600, 900}, Finger::Stationary}});
        EXPECT_NEAR(expected, screen.x, 0.001f);
    }
}

TEST(Steering, WorksAfterTheMouseCrossesAWideWindowInOneFrame) {
    Screen screen;
    screen.Move({{0, {0, 0}, Finger::Began}});
    // A jump wider than the screen is ignored. If it counted, the ball would end at the edge and
    // not at 3.
    screen.Move({{0, {1500, 0}, Finger::Moved}});
    screen.Move({{0, {1600, 0}, Finger::Moved}});
    screen.Rest({{0, {1600, 0}, Finger::Stationary}});
    EXPECT_NEAR(3, screen.x, 0.001f);
}

TEST(Steering, TheBallStaysOnTheRoad) {
    Screen screen;
    screen.Move({{0, {0, 0}, Finger::Began}});
    // The drag would reach 29.7 units, but the excess beyond 7 is forgotten. Otherwise going back
    // by 10 pixels would not move the ball.
    for (float x = 0; x < 1000; x += 10) screen.Move({{0, {x, 0}, Finger::Moved}});
    EXPECT_EQ(7, screen.x);
    screen.Move({{0, {980, 0}, Finger::Moved}});
    EXPECT_LT(screen.x, 7); // the ball turns back at once, even after a drag beyond the edge
}
