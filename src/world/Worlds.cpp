/*
 * Holds the table of worlds, finds entries in it and decides which world a new level shows. Of and
 * Named search by id and by name, and Build turns an entry into its scenery. Next walks in table
 * order through the worlds that take turns at the moment, and keeps its position between calls in
 * Counters::worldTurn.
 */
#include "world/Worlds.h"

#include "core/Counters.h"
#include "data/PlayerAccount.h"
#include "world/shapes/RoadLamps.h"
#include "world/shapes/SceneryParts.h"
#include "world/shapes/Visitors.h"

#include <fmt/format.h>

#include <algorithm>

using namespace RoadLamps;
using namespace Visitors;

const std::vector<World> Worlds::all{
    {.id = 2024, .name = "Evening Bay", .scenery = EveningBay, .lamp = Buoy, .visitors = {AddWhale}},
    {.id = 2026,
     .name = "Paper Lanterns",
     .scenery = PaperLanterns,
     .lamp = PaperLight,
     .visitors = {AddLanternDragon}},
    {.id = 2015, .name = "Pine Ridge", .scenery = PineRidge, .lamp = StackedStones, .visitors = {AddBirds}},
    {.id = 2029, .name = "Harbour Cranes", .scenery = HarbourCranes, .lamp = Bollard, .visitors = {AddTrain}},
    {.id = 2025, .name = "Salt Flats", .scenery = SaltFlats, .lamp = FloatingGem, .visitors = {AddBalloons}},
    {.id = 2028, .name = "City Terraces", .scenery = CityTerraces, .lamp = StreetLamp, .visitors = {AddAirship}},
    {.id = 2027,
     .name = "Aurora Fjord",
     .scenery = AuroraFjord,
     .lamp = IceSpikes,
     .visitors = {AddNarwhals},
     .turn = World::AfterStarTasks},
    {.id = 2030,
     .name = "Night Hills",
     .scenery = NightHills,
     .lamp = Buoy,
     .visitors = {AddTrain},
     .turn = World::Never}};

Scenery World::Build() const {
    Scenery built = scenery();
    // Visitors are appended to the near pieces, after those of the scenery itself.
    for (const auto add : visitors) add(built.near);
    return built;
}

const World& Worlds::Of(int id) {
    const auto found = std::ranges::find(all, id, &World::id);
    return found == all.end() ? all.front() : *found;
}

const World& Worlds::Named(std::string_view name) {
    const auto found = std::ranges::find(all, name, &World::name);
    if (found == all.end()) throw std::invalid_argument(fmt::format("no world is called {}", name));
    return *found;
}

int Worlds::Next() {
    // A locked world leaves worldTurn alone, so the turns later go on where they stopped.
    if (lockedWorld > 0) return lockedWorld;
    std::vector<World> inTurn;
    std::ranges::copy_if(all, std::back_inserter(inTurn), [](const World& world) {
        return world.turn == World::Always || (world.turn == World::AfterStarTasks && PlayerAccount::StarTask() >= 3);
    });
    // With three star tasks done, the AfterStarTasks world has index 6, behind the six that are
    // always in turn. Before that the search ends at 6 too, which the next line turns into 0.
    if (Counters::worldTurn == Counters::prizeWorld)
        Counters::worldTurn = int(std::ranges::find(inTurn, World::AfterStarTasks, &World::turn) - inTurn.begin());
    // As a size_t, a negative value becomes huge, so it also starts again at 0.
    if (size_t(Counters::worldTurn) >= inTurn.size()) Counters::worldTurn = 0;
    return inTurn[size_t(Counters::worldTurn++)].id;
}
