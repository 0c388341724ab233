#pragma once
#include "engine/sound/Clip.h"

#include <memory>

/// Plays sounds that don't need a `Source`.
///
///     Mixer::PlayOnce(click, 0.5f);
///     Mixer::isMuted = true;      // everything keeps playing, but silently
namespace Mixer {

/// Plays a sound on top of all others. `speed` changes its tempo and pitch. It starts after `delay` seconds, or as
/// soon as the sound card can play it.
void PlayOnce(std::shared_ptr<const Clip> clip, float volume = 1, float speed = 1, double delay = 0);

/// True if a sound that starts after `delay` seconds has to be played in this frame. In the next one, it might be late.
bool IsDue(double delay);

/// Stops the sounds whose delay hadn't passed before this frame. If the sound card already has the first moments of
/// one, it fades out quickly.
void StopDelayed();

inline bool isMuted = false;

} // namespace Mixer
