#pragma once
#include <initializer_list>
#include <string_view>

/// Short sounds by their names (assets/sounds), as loud as the player likes them. Of one in several takes, NAME-1,
/// NAME-2 and so on, any is heard.
///
///     Sounds::Play(SoundNames::click);
namespace Sounds {

void Play(std::string_view name, float volume = 1);
/// So many half tones higher than it was recorded.
void PlayHigher(std::string_view name, float halfTones, float volume = 1);
/// The same for a landing: in tune with a song that runs faster and so is higher. The player may not want to hear
/// these.
void PlayLanding(std::string_view name, float volume = 1);
/// Reads sounds that will be needed in the middle of a song.
void Load(std::initializer_list<std::string_view> names);

} // namespace Sounds
