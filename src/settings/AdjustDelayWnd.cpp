/*
 * Silences the home music while the player adjusts the delay, and brings it back only if it was on
 * before.
 */
#include "settings/AdjustDelayWnd.h"

#include "engine/object/Register.h"
#include "music/HomeMusic.h"

REGISTER(AdjustDelayWnd)
const auto Windows::AdjustDelayWnd = ::AdjustDelayWnd::Name();

void AdjustDelayWnd::OnOpen() {
    isForTapping = true;
    // Read before Stop, so that OnClose knows the state from before the window opened.
    hadMusic = HomeMusic::isOn;
    HomeMusic::Stop();
    panel->onClose = [this] { Close(); };
}

void AdjustDelayWnd::OnClose() {
    if (hadMusic) HomeMusic::Play();
}
