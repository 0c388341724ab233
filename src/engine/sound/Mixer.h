#pragma once
#include "engine/sound/Clip.h"

#include <memory>

/// What sounds without a `Source` of its own.
///
///     Mixer::PlayOnce(click, 0.5f);
///     Mixer::muted = true;      // everything is silent and plays on
namespace Mixer {

/// Overlaps with everything else and ends by itself. Speed is tempo and pitch together.
void PlayOnce(std::shared_ptr<const Clip> clip, float volume = 1, float speed = 1);

inline bool muted = false;

} // namespace Mixer
