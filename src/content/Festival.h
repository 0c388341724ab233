#pragma once
#include "core/Daily.h"

/// The winter festival: 6 to 26 December on the player's clock, unless a switch moves it.
namespace Festival {

Calendar::Moment Begin();
Calendar::Moment End();
/// Returns the end of the week after the festival. Until then, players can still see their best runs.
Calendar::Moment BestRunsEnd();
bool IsOn(); ///< true if the player can take part now
/// The first day of the last festival in which the player opened the game. Older versions didn't save it.
STORED(Calendar::Moment, lastFestival, "FestivalBegin", Daily::never);
/// Returns true if `lastFestival` was in another year. A festival that a switch has moved is still the same one.
bool IsNew();
/// Returns true while the festival's page should have a header: during the festival and, for players who took part, the
/// week after it.
bool ShowsHeader();
/// Returns false for players with Arabic texts or songs. They have no festival, but find its songs among all others.
bool IsCelebrated();

} // namespace Festival
