#pragma once
#include "data/SmallTables.h"

/// What lies behind the six windows of the festival. Snowflakes light them and are never spent.
namespace FestivalGifts {

bool IsLit(const XmasGiftData& gift);
/// One that comes anew every day has been received only today.
bool IsReceived(const XmasGiftData& gift);
/// Once.
bool Receive(const XmasGiftData& gift);

/// A new festival begins with no snowflakes, and what is counted can be taken once more. Things stay the player's.
void BeginAnew();

/// Whether one can be taken now.
bool CanTake();
/// The count at which the next window goes on; 0 when all are lit.
int NextLight();

} // namespace FestivalGifts
