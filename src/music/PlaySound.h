#pragma once
#include "engine/object/Component.h"

/// What its object sounds like when it appears.
///
///     { "name": "icon", "is": ["Image", "PlaySound"], "SoundName": "prize" }
class PlaySound final : public Component {
public:
    std::string SoundName;
    float Delay = 0;  ///< seconds until it is heard
    float Repeat = 0; ///< seconds until it is heard again; 0 is never
    FIELDS(SoundName, Delay, Repeat)

private:
    void OnEnable() override;
    void Play();
};
