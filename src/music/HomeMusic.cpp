#include "music/HomeMusic.h"

#include "content/Songs.h"
#include "music/AudioManager.h"

void HomeMusic::Play() {
    auto* song = SongTable::Instance().Find(Songs::HomeSong());
    if (!song) return;
    AudioManager::Instance().PlayMusic(song->File);
    isOn = true;
}

void HomeMusic::Stop() {
    AudioManager::Instance().StopMusic();
    isOn = false;
}
