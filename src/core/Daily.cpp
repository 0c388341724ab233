#include "core/Daily.h"

namespace GameContext {

STORED(Calendar::Moment, LastStart, never);

void CheckNewDay() {
    bool isNewDay = Calendar::Day(Calendar::Now()) != Calendar::Day(LastStart);
    LastStart = Calendar::Now();
    if (!isNewDay) return;
    for (auto* count : {&OpenRateUsCount, &DayAchieveThreeStarCount, &DayShowSettlementWndCount}) *count = 0;
}

} // namespace GameContext
