#pragma once
#include "engine/base/Maths.h"
#include "engine/object/Component.h"

/// Plays a sound when its object appears.
///
///     { "name": "icon", "is": ["Image", "PlaySound"], "sound": "prize" }
class PlaySound final : public Component {
public:
    std::string sound;
    float delay = 0;  ///< seconds before the sound
    float repeat = 0; ///< seconds between repeats; 0 plays it once
    vec2 volume{1};   ///< lowest and highest volume; varying it sounds less mechanical
    FIELDS(sound, delay, repeat, volume)

private:
    void OnEnable() override;
    void Play();
};

/// Not used yet. Plays a sound `delay` seconds after `Play` is called.
///
///     gift->Get<DelayedSound>()->Play();
class DelayedSound final : public Component {
public:
    std::string sound;
    float delay = 0;
    FIELDS(sound, delay)

    void Play();
};

/// Not used yet. Plays music when its object appears, until other music replaces it.
///
///     { "name": "party", "is": ["Image", "MusicOnEnable"], "music": "lanterns-for-anselm" }
class MusicOnEnable final : public Component {
public:
    std::string music;
    FIELDS(music)

private:
    void OnEnable() override;
};
