#pragma once
#include "engine/sound/Clip.h"

#include <memory>

/// Plays sounds that don't need a `Source`.
///
///     Mixer::PlayOnce(click, 0.5f);
///     Mixer::isMuted = true;      // everything keeps playing, but silently
namespace Mixer {

/// Plays a sound on top of all others. `speed` changes its tempo and pitch.
void PlayOnce(std::shared_ptr<const Clip> clip, float volume = 1, float speed = 1);

inline bool isMuted = false;

} // namespace Mixer
