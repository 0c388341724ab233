#include "side/DiamondRain.h"

#include "content/Rewards.h"
#include "core/Daily.h"
#include "play/BallBuffs.h"

namespace {

STORED(Calendar::Moment, lastRainTime, "DiamondRainTime", Daily::never);
Value<int> taps{0};

/// Returns a number of diamonds with the buff of the player's ball applied.
int WithBuff(int diamonds) {
    RunScore score;
    LandingWidths none;
    BallBuffs::Apply(score, none);
    return score.WithDiamondBuff(diamonds);
}

} // namespace

bool DiamondRain::IsOver() { return !Daily::IsNewerDay(Calendar::Now(), lastRainTime); }

void DiamondRain::Begin() {
    taps = 0;
    caught = 0;
}

void DiamondRain::Catch() {
    if (++taps == 1) lastRainTime = Calendar::Now(); // the first diamond sets the day, even if it rains past midnight
    const int more = WithBuff(taps) - caught;
    caught += more;
    Rewards::Collect(Reward::Diamonds, more);
}
