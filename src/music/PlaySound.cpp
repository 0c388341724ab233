#include "music/PlaySound.h"

#include "engine/object/ComponentType.h"
#include "music/Sounds.h"

REGISTER(PlaySound)

void PlaySound::OnEnable() {
    WhileShown(Delay, [this] { Play(); });
}

void PlaySound::Play() {
    Sounds::Play(SoundName);
    if (Repeat > 0) WhileShown(Repeat, [this] { Play(); });
}
