#pragma once
#include "core/Values.h"

/// Plays the music of the home screen: the song that the player played last.
namespace HomeMusic {

void Play();
void Stop();
inline Value<bool> isOn{false};

} // namespace HomeMusic
