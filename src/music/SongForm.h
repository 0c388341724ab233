#pragma once
#include "music/SongPulse.h"

/// Where a song repeats itself.
namespace SongForm {

/// A number for each stretch between two beats, from 0 on. It returns when the song plays the same again.
std::vector<size_t> Phrases(const SongPulse& pulse, std::span<const float> beats);

} // namespace SongForm
