#pragma once
#include "core/Event.h"
#include "data/SmallTables.h"

/// The festival's six gifts, each behind the window of a house. Snowflakes light these windows and are never spent.
namespace FestivalGifts {

bool IsLit(const XmasGiftData& gift);
/// Returns true if the player has taken the gift. Some gifts can be taken again every day.
bool IsReceived(const XmasGiftData& gift);
/// Gives the gift. Returns false if its window is dark or the gift was already taken.
bool Receive(const XmasGiftData& gift);
inline Event<> Changed; ///< the player has taken a gift

/// Resets snowflakes and gifts when a new festival begins. Players keep their balls, so those can't be taken again.
void ResetForNewFestival();

/// Returns true if a gift can be taken now.
bool HasGift();
/// Returns how many snowflakes the player needs in total to light the next window, or 0 if all are lit.
int SnowflakesForNext();

} // namespace FestivalGifts
