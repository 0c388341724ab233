#include "engine/render/Screen.h"

#include <gtest/gtest.h>

TEST(Screen, TheWindowFitsOnTheFreePartOfTheDesktop) {
    const struct {
        ivec2 corner, desktop, requested, size;
    } cases[]{
        {{0, 0}, {1366, 728}, {0, 0}, {328, 582}},      // 80% of the desktop's height
        {{0, 40}, {3840, 2120}, {0, 0}, {954, 1696}},   // a panel covers the top of the desktop
        {{0, 0}, {1366, 728}, {720, 1280}, {377, 670}}, // `requested` is taller than the desktop
        {{0, 0}, {1920, 1080}, {600, 800}, {600, 800}}, // the size the player chose
        {{0, 0}, {500, 1000}, {1000, 500}, {500, 250}},
        {{0, 0}, {1920, 1080}, {5, 5}, {180, 320}}, // `requested` is too small
    };
    for (const auto& c : cases) {
        const auto place = Screen::FitOn({c.corner, c.desktop}, c.requested);
        EXPECT_EQ(c.size, place.size) << c.desktop.x;
        const ivec2 above = place.corner - c.corner, below = c.desktop - above - place.size;
        EXPECT_GE(above.y, 0.035f * float(c.desktop.y)) << "no room for the title";
        EXPECT_LE(std::abs(above.y - below.y), 1);
        EXPECT_LE(std::abs(above.x - below.x), 1);
    }
}
