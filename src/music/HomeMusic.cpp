/*
 * Starts and stops the song of the home screen, and publishes whether it is on and which song was
 * started.
 */
#include "music/HomeMusic.h"

#include "content/Songs.h"
#include "music/AudioManager.h"
#include "music/DIYSongImporter.h"

SongData* HomeMusic::Song() {
    // Own songs have negative ids; if none is found, the last game song plays.
    auto* own = Songs::lastPlayed < 0 ? DIYSongImporter::LastPlayed() : nullptr;
    return own ? own : SongTable::Instance().Find(Songs::LastGameSong());
}

void HomeMusic::Play() {
    auto* song = Song();
    if (!song) return;
    AudioManager::Instance().PlayMusic(song->File);
    songId = song->SongId;
    isOn = true;
}

void HomeMusic::Stop() {
    AudioManager::Instance().StopMusic();
    isOn = false;
}
