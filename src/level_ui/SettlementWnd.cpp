#include "level_ui/SettlementWnd.h"

#include "core/Counters.h"
#include "engine/object/Register.h"

REGISTER(SettlementWnd)

void SettlementWnd::ShowExtras() {
    processFill->value = 0;
    Tween::To(*processFill, processFill->value, result.progress, 0.9f);
    CountUp(processPercent, int(result.progress * 100));
    Counters::hasComeBack = false;
}
