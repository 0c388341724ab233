#include "side/DiamondRain.h"

#include "core/Daily.h"

namespace {

STORED(Calendar::Moment, lastRain, "DiamondRainTime", Daily::never);

} // namespace

bool DiamondRain::IsOver() { return !Daily::IsNewerDay(Calendar::Now(), lastRain); }
