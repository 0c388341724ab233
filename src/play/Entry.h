#pragma once
#include "content/DailySongs.h"

/// How to enter a level: with which song, in which mode, and from where.
///
///     GameFlowManager::EnterGame({.song = &song, .mode = SongData::Hard, .from = "hard road"});
struct Entry {
    SongData* song = nullptr; ///< `EnterGame` needs one; a level loaded without one plays the first song
    SongData::Mode mode = SongData::Normal;
    int world = 0;                                          ///< id of the world; 0: the next one in turn
    std::string_view from{};                                ///< what the player pressed, for the event log
    bool isRetry = false;                                   ///< the player restarted after a fall instead of reviving
    bool isFree = song && DailySongs::IsFree(song->SongId); ///< the song is free today
};
