/*
 * Checks the shipped world files against the list of worlds in the code. Each world needs an entry
 * in worlds.json under the same name, and a text table named after it with one row per colour
 * role. Names and colours are parsed here too, so a misspelled cell is reported with its world and
 * row.
 */
#include "world/WorldLook.h"

#include "engine/base/Colour.h"
#include "engine/base/Names.h"
#include "engine/store/Files.h"
#include "world/Worlds.h"

#include <gtest/gtest.h>

#include <sstream>

namespace {

// A file that can't be read gives an empty text, so the checks below report it.
std::string ReadAsset(const std::string& name) { return Files::Read("assets/worlds/" + name).value_or(""); }

} // namespace

TEST(WorldLook, EveryWorldHasALookAndFourColourSchemes) {
    const WorldLooks looks = WorldLooks::Parse(ReadAsset("worlds.json"));
    EXPECT_EQ(Worlds::all.size(), looks.worlds.size());
    EXPECT_EQ(Rgb(0xFFE9A8), looks.Of("Aurora Fjord").fourthSky.at(Role::Accent));
    // An unknown name gives the first world; comparing addresses shows that it is the same entry.
    EXPECT_EQ(&looks.worlds.front(), &looks.Of("no world"));

    for (const World& one : Worlds::all) {
        SCOPED_TRACE(one.name);
        const WorldLook& world = looks.Of(one.name);
        EXPECT_EQ(one.name, world.name) << "worlds.json has no entry with this name";
        EXPECT_LT(world.fog.x, world.fog.y);
        std::istringstream table(ReadAsset(world.name + ".txt"));
        std::string line, name;
        // Skips the heading; each later line holds a role and its four colours.
        std::getline(table, line);
        int roles = 0;
        for (; std::getline(table, line); ++roles) {
            std::istringstream cells(line);
            cells >> name;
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
