#pragma once
#include "core/Values.h"

/// Shows an interstitial to players who start the game or come back to it, except the first time. By default, the
/// switch `OffOpenAD` prevents this.
namespace OpenAdManager {

/// Set this before the game sends the player somewhere else, such as a web page, so that they see no interstitial when
/// they come back.
inline Value<bool> isSentAway{false};

/// Call this when home opens. Only the first call counts.
void OnLaunch();
/// Call this when the game goes into the background, and when it comes back.
void OnPause(bool isAway);

} // namespace OpenAdManager
