#pragma once
#include "core/Values.h"

/// Plays the last song while no level is open.
namespace HomeMusic {

void Play();
void Stop();
inline Value<bool> isOn{false};

} // namespace HomeMusic
