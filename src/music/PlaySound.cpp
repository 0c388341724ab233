/*
 * Plays sounds and music for objects, when they appear or on request.
 */
#include "music/PlaySound.h"

#include "engine/base/Random.h"
#include "engine/object/Register.h"
#include "music/AudioManager.h"
#include "music/Sounds.h"

REGISTER(PlaySound)
REGISTER(DelayedSound)
REGISTER(MusicOnEnable)

void PlaySound::OnEnable() {
    WhileShown(delay, [this] { Play(); });
}

void PlaySound::Play() {
    Sounds::Play(sound, Random::Between(volume.x, volume.y));
    // Each play schedules the next one, so every repeat gets a new random volume.
    if (repeat > 0) WhileShown(repeat, [this] { Play(); });
}

void DelayedSound::Play() {
    After(delay, [this] { Sounds::Play(sound); });
}

void MusicOnEnable::OnEnable() { AudioManager::Instance().PlayMusic(music); }
