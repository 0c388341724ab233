#pragma once
#include "music/SongPulse.h"

/// Finds the parts of a song that repeat.
namespace SongForm {

/// Returns a number for each beat except the last. Beats with the same number sound alike.
std::vector<size_t> Phrases(const SongPulse& pulse, std::span<const float> beats);

} // namespace SongForm
