#include "core/Daily.h"

namespace GameContext {

STORED(Calendar::Moment, LastStart, never);

void CheckNewDay() {
    bool isSameDay = Calendar::Day(Calendar::Now()) == Calendar::Day(LastStart); // clocks also go back
    LastStart = Calendar::Now();
    if (isSameDay) return;
    for (auto* count : {&OpenRateUsCount, &DayAchieveThreeStarCount, &DayShowSettlementWndCount}) *count = 0;
}

} // namespace GameContext
