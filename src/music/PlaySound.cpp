#include "music/PlaySound.h"

#include "music/AudioManager.h"

REGISTER(PlaySound)

void PlaySound::OnEnable() {
    WhileShown(Delay, [this] { Play(); });
}

void PlaySound::Play() {
    GameFlowManager::PlaySound(SoundName);
    if (Repeat > 0) WhileShown(Repeat, [this] { Play(); });
}
