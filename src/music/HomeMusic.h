#pragma once
#include "core/Values.h"

/// The screens around the levels play the last song.
namespace HomeMusic {

void Play();
void Stop();
inline Value<bool> isOn{false};

} // namespace HomeMusic
