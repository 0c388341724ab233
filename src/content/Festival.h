#pragma once
#include "engine/time/Calendar.h"

/// The winter festival: 6 to 26 December by the player's own calendar.
namespace Festival {

Calendar::Moment Begin();
Calendar::Moment End();
/// The best results can be read for one more week.
Calendar::Moment RankingEnd();
bool IsOn(); ///< for this player
/// On its page: while it lasts and as long as its best results can be read.
bool HasHead();
/// Not for everybody is it a feast: those players see its songs among the others, and nothing else of it.
bool IsCelebrated();

} // namespace Festival
