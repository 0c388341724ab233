#pragma once
#include "core/Values.h"

/// Plays music on the home screen, usually the song that the player played last.
namespace HomeMusic {

void Play();
void Stop();
inline Value<bool> isOn{false};

} // namespace HomeMusic
