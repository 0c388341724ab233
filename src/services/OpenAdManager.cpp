/*
 * Decides at launch and on each return whether an interstitial is due. OnPause notes the time and
 * the reason when the player leaves, and judges them on return.
 */
#include "services/OpenAdManager.h"

#include "core/Daily.h"
#include "core/Switches.h"
#include "services/AdsManager.h"

namespace {

STORED(bool, hasSkippedFirst, "OpenAdFirstChance", false);

Value<bool> hasLaunched{false}, wasSentAway{false};
Value<Calendar::Moment> leftAt{Daily::never};
Value<int> minSecondsAway{0};

void ShowInterstitial() {
    if (Switches::Now().OffOpenAD) return;
    if (hasSkippedFirst) AdsManager::ShowInterstitial();
    hasSkippedFirst = true;
}

} // namespace

void OpenAdManager::OnLaunch() {
    if (!hasLaunched) ShowInterstitial();
    hasLaunched = true;
}

void OpenAdManager::OnPause(bool isAway) {
    const auto now = Daily::UniversalNow();
    if (isAway) {
        leftAt = now;
        wasSentAway = *isSentAway;
        if (wasSentAway) minSecondsAway = 10; // applies the next time that players leave on their own
    } else if (!wasSentAway && (now - *leftAt).count() > minSecondsAway) {
        minSecondsAway = 0;
        ShowInterstitial();
    }
    isSentAway = false;
}
