#include "world/WorldLook.h"

#include "engine/base/Colour.h"
#include "engine/base/Names.h"

#include <gtest/gtest.h>

#include <fstream>
#include <sstream>

namespace {

std::string ReadAsset(const std::string& name) {
    std::stringstream text;
    text << std::ifstream("assets/worlds/" + name).rdbuf();
    return text.str();
}

} // namespace

TEST(WorldLook, EveryWorldHasItsOwnWithThreeSchemesAndAFinale) {
    const WorldLooks looks = WorldLooks::Parse(ReadAsset("worlds.json"));
    EXPECT_EQ(8u, looks.worlds.size());
    EXPECT_EQ("Aurora Fjord", looks.Of(2027).theme);
    EXPECT_EQ(Rgb(0xFFE9A8), looks.Of(2027).fourthSky.at(Role::Accent));
    EXPECT_EQ(&looks.worlds.front(), &looks.Of(1));

    for (const WorldLook& world : looks.worlds) {
        SCOPED_TRACE(world.theme);
        EXPECT_LT(world.fog.x, world.fog.y);
        std::istringstream table(ReadAsset(std::to_string(world.id) + ".txt"));
        std::string line, name, property, type;
        std::getline(table, line);
        int roles = 0;
        for (; std::getline(table, line); ++roles) {
            std::istringstream cells(line);
            cells >> name >> property >> type;
            EXPECT_TRUE(Names::Find<Role>(name)) << name;
            for (int scheme = 0; scheme < 4; ++scheme) {
                std::string colour;
                cells >> colour;
                EXPECT_TRUE(Colour::Parse(colour)) << name << ' ' << colour;
            }
        }
        EXPECT_GE(roles, 9);
    }
}
