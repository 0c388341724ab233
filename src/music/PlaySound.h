#pragma once
#include "engine/base/Maths.h"
#include "engine/object/Component.h"

/// Plays a sound when its object appears.
///
///     { "name": "icon", "is": ["Image", "PlaySound"], "SoundName": "prize" }
class PlaySound final : public Component {
public:
    std::string SoundName;
    float Delay = 0;  ///< seconds before the sound
    float Repeat = 0; ///< seconds between repeats; 0 plays it once
    vec2 Volume{1};   ///< lowest and highest volume; varying it sounds less mechanical
    FIELDS(SoundName, Delay, Repeat, Volume)

private:
    void OnEnable() override;
    void Play();
};

/// Not used yet. Plays a sound `Delay` seconds after `Play` is called.
///
///     gift->Get<DelayedSound>()->Play();
class DelayedSound final : public Component {
public:
    std::string SoundName;
    float Delay = 0;
    FIELDS(SoundName, Delay)

    void Play();
};

/// Not used yet. Plays music when its object appears, until other music replaces it.
///
///     { "name": "party", "is": ["Image", "MusicOnEnable"], "MusicName": "lanterns-for-anselm" }
class MusicOnEnable final : public Component {
public:
    std::string MusicName;
    FIELDS(MusicName)

private:
    void OnEnable() override;
};
