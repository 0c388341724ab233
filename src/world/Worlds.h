#pragma once
#include "core/Values.h"

#include <string_view>
#include <vector>

struct Piece;
struct RoadLamp;
struct Scenery;

/// The shapes around a road. The colours, fog and weather of a world are in assets/worlds/, under its name.
struct World {
    enum Turn { Always, AfterStarTasks, Never };

    int id; ///< also used in the event log and by ./play --world
    std::string_view name;
    Scenery (*scenery)();
    RoadLamp (*lamp)();
    std::vector<void (*)(std::vector<Piece>&)> visitors;
    Turn turn = Always; ///< when this world takes turns with the others

    /// Builds the scenery, including visitors such as birds and trains.
    Scenery Build() const;
};

/// All worlds, and which of them a new level shows.
///
///     level.world = Worlds::Next();
///     Scenery scenery = Worlds::Of(level.world).Build();
namespace Worlds {

extern const std::vector<World> all;
inline Value<int> lockedWorld{0}; ///< id of the world that all levels show, or 0 to let the worlds take turns

const World& Of(int id);                   ///< returns the first world if none has this id
const World& Named(std::string_view name); ///< throws std::invalid_argument if there is none

/// Chooses the world for a new level and returns its id.
int Next();

} // namespace Worlds
