#include "side/DiamondRain.h"

#include "content/Rewards.h"
#include "core/Daily.h"

namespace {

STORED(Calendar::Moment, lastRain, "DiamondRainTime", Daily::never);

} // namespace

bool DiamondRain::IsOver() { return !Daily::IsNewerDay(Calendar::Now(), lastRain); }

void DiamondRain::Begin() { caught = 0; }

void DiamondRain::Catch() {
    if (++caught == 1) lastRain = Calendar::Now(); // and not later: it may rain over midnight
    Rewards::Collect(Reward::Diamonds, 1);
}
