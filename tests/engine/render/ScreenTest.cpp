#include "engine/render/Screen.h"

#include <gtest/gtest.h>

TEST(Screen, AWindowStandsOnTheFreePartOfTheDeskWithItsTitle) {
    const struct {
        ivec2 corner, desk, wished, size;
    } cases[]{
        {{0, 0}, {1366, 728}, {0, 0}, {328, 582}},      // four fifths of its height
        {{0, 40}, {3840, 2120}, {0, 0}, {954, 1696}},   // below a panel
        {{0, 0}, {1366, 728}, {720, 1280}, {377, 670}}, // a phone's screen is higher
        {{0, 0}, {1920, 1080}, {600, 800}, {600, 800}}, // as the player left it
        {{0, 0}, {500, 1000}, {1000, 500}, {500, 250}},
        {{0, 0}, {1920, 1080}, {5, 5}, {180, 320}}, // nobody finds a dot
    };
    for (const auto& c : cases) {
        const auto place = Screen::PlaceOn({c.corner, c.desk}, c.wished);
        EXPECT_EQ(c.size, place.size) << c.desk.x;
        const ivec2 above = place.corner - c.corner, below = c.desk - above - place.size;
        EXPECT_GE(above.y, 0.035f * float(c.desk.y)) << "no room for the title";
        EXPECT_LE(std::abs(above.y - below.y), 1);
        EXPECT_LE(std::abs(above.x - below.x), 1);
    }
}
