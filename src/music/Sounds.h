#pragma once
#include <initializer_list>
#include <string_view>

/// Plays short sounds from assets/sounds at the volume the player has set. If there are several takes, NAME-1, NAME-2
/// and so on, it picks one at random.
///
///     Sounds::Play(SoundNames::click);
namespace Sounds {

/// `semitones` makes the sound higher than it was recorded, or lower if negative. It starts after `delay` seconds.
void Play(std::string_view name, float volume = 1, float semitones = 0, double delay = 0);
/// Plays the sound of a landing together with the note at `noteTime`, or at once if that has passed. The sound is in
/// tune with the song, which sounds higher when it plays faster. Players can switch these sounds off.
void PlayLanding(std::string_view name, double noteTime, float volume = 1, float semitones = 0);
/// Loads sounds that will be needed during a song.
void Load(std::initializer_list<std::string_view> names);

} // namespace Sounds
