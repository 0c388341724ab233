#pragma once
#include "core/Settings.h"
#include "engine/device/Device.h"

/// Short vibrations, if the player likes them and a level has allowed them.
namespace AndroidVibrator {

inline Value<bool> enabled{false};

inline void Vibrate(int milliseconds) {
    if (GameContext::IsVibrate == 1 && enabled) Device::Rumble(milliseconds);
}

} // namespace AndroidVibrator
