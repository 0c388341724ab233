/*
 * Checks the flight of reward icons in two steps. The first test moves a single `IconFlight` by
 * hand, without a loop or a screen. The second sends whole groups through `FlyingIcons` and counts
 * how often their function is called, with and without a target.
 */
#include "ui/FlyingIcons.h"

#include "engine/Loop.h"
#include "engine/render/Screen.h"
#include "ui/UIRoot.h"

#include <gtest/gtest.h>

TEST(IconFlight, ArrivesFromAnywhere) {
    // The last start is only about 82 units from the destination, so short flights are covered as
    // well as long ones.
    for (vec2 from : {vec2(0, 0), vec2(-400, -900), vec2(430, 800), vec2(300, 860)})
        for (float direction = 30; direction <= 160; direction += 13) {
            IconFlight mover(from, {380, 880}, direction);
            while (!mover.Move(1 / 60.0f)) {
            }
            EXPECT_LT(mover.age, 3);
            EXPECT_LT(distance(mover.place, mover.destination), 60) << "from " << from.x << " towards " << direction;
        }
}

TEST(IconFlight, CallsBackExactlyOnce) {
    Loop::Reset();
    Screen::Open({.size = {540, 960}, .draws = false});
    auto& icons = FlyingIcons::Instance();
    int calls = 0;
    const auto fly = [&](float seconds) {
        // Groups from earlier calls share this counter, so one that is still in the air counts
        // towards the next call.
        calls = 0;
        icons.Fly(Reward::Diamonds, 4, vec3(0), [&] { ++calls; });
        for (int i = 0; i < int(seconds * 60); ++i) Loop::Step(1 / 60.0f, false);
        return calls;
    };
    EXPECT_EQ(1, fly(0.7f)) << "the function also runs without a counter";

    auto counter = SceneObject::New("icon", UIRoot::Instance().SafeLayer(UILayer::SubWindow));
    counter->Add<Rect>();
    counter->Add<FlightTarget>();
    counter->position = {300, 800, 0};
    EXPECT_EQ(0, fly(0.5f));
    // The group from the line above was still flying after half a second. It lands during these
    // three seconds together with the new one, which makes two calls.
    EXPECT_EQ(2, fly(3)) << "both groups of icons have arrived";

    EXPECT_EQ(0, fly(0.4f));
    // Clearing doesn't call the function at once, but it doesn't lose the call either: it follows
    // within the next 30 frames.
    icons.Clear();
    EXPECT_EQ(0, calls);
    for (int i = 0; i < 30; ++i) Loop::Step(1 / 60.0f, false);
    EXPECT_EQ(1, calls);
    Loop::Reset();
}
