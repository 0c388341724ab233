#pragma once
#include "engine/base/Maths.h"
#include "engine/object/Component.h"

/// What its object sounds like when it appears.
///
///     { "name": "icon", "is": ["Image", "PlaySound"], "SoundName": "prize" }
class PlaySound final : public Component {
public:
    std::string SoundName;
    float Delay = 0;  ///< seconds until it is heard
    float Repeat = 0; ///< seconds until it is heard again; 0 is never
    vec2 Volume{1};   ///< each time somewhere between these, so that it sounds less like a machine
    FIELDS(SoundName, Delay, Repeat, Volume)

private:
    void OnEnable() override;
    void Play();
};

/// A sound that comes a moment after what calls it.
///
///     gift->Get<DelayedSound>()->Play();
class DelayedSound final : public Component {
public:
    std::string SoundName;
    float Delay = 0; ///< seconds
    FIELDS(SoundName, Delay)

    void Play();
};

/// The music of a screen: it begins when its object appears, and goes on until other music does.
///
///     { "name": "party", "is": ["Image", "MusicOnEnable"], "MusicName": "lanterns-for-anselm" }
class MusicOnEnable final : public Component {
public:
    std::string MusicName;
    FIELDS(MusicName)

private:
    void OnEnable() override;
};
