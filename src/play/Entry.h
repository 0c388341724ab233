#pragma once
#include "data/SongTable.h"

/// The way into a level: what is played, how, and what has led there.
///
///     GameFlowManager::EnterGame({.song = &song, .mode = SongData::Hard, .from = "hard road"});
struct Entry {
    SongData* song = nullptr; ///< without one it is the first song
    SongData::Mode mode = SongData::Normal;
    int world = 0;           ///< without one it is that whose turn it is
    std::string_view from{}; ///< what the player has pressed, for the event log
    bool isRetry = false;    ///< after a fall that he took no second chance for
    bool isFree = false;     ///< the song is only lent for the day on which he enters
};
