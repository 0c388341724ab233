#pragma once
#include "core/Values.h"

/// Plays the last song on the screens around the levels.
namespace HomeMusic {

void Play();
void Stop();
inline Value<bool> isOn{false};

} // namespace HomeMusic
