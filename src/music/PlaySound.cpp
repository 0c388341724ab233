#include "music/PlaySound.h"

#include "engine/base/Random.h"
#include "engine/object/Register.h"
#include "music/AudioManager.h"
#include "music/Sounds.h"

REGISTER(PlaySound)
REGISTER(DelayedSound)
REGISTER(MusicOnEnable)

void PlaySound::OnEnable() {
    WhileShown(Delay, [this] { Play(); });
}

void PlaySound::Play() {
    Sounds::Play(SoundName, Random::Between(Volume.x, Volume.y));
    if (Repeat > 0) WhileShown(Repeat, [this] { Play(); });
}

void DelayedSound::Play() {
    After(Delay, [this] { Sounds::Play(SoundName); });
}

void MusicOnEnable::OnEnable() { AudioManager::Instance().PlayMusic(MusicName); }
