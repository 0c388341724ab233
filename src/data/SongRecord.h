#pragma once
#include "data/SavedOf.h"
#include "data/SongTable.h"

/// What the player has achieved with a song. Assigning to a member saves it.
///
///     if (RecordOf(song).stars < 3) RecordOf(song).stars = 3;
struct SongRecord {
    int songId;

    Stored<int>& stars = Saved<int, "StarNum">[songId]; ///< won on its normal road
    /// Stars won while the song was only free for a day. They count once the player owns it.
    Stored<int>& starsWhileFree = Saved<int, "StarsWhileFree">[songId];
    Stored<int>& crowns = Saved<int, "CrownNum">[songId]; ///< won on its hard road
    Stored<int>& cups = Saved<int, "CupNum">[songId];     ///< won in endless runs
    Stored<int>& diamonds = Saved<int, "GemNum">[songId]; ///< the most from a single run, up to `SongData::Reward`
    Stored<int>& grade = Saved<int, "SongGrade">[songId]; ///< see `RunPay::GradeOf`
    Stored<bool>& hasFullCombo = Saved<bool, "SongIsFullCombo">[songId];
    Stored<int>& timesPlayed = Saved<int, "PlayGameNum">[songId];
    Stored<bool>& wasBought = Saved<bool, "IsOwn">[songId]; ///< the player paid diamonds for it
    Stored<bool>& isFavourite = Saved<bool, "Favorite">[songId];
    Stored<Calendar::Moment>& favouriteSince = Saved<Calendar::Moment, "CollectTime">[songId];
    Stored<int>& scoreToBeat = Saved<int, "LocalHighScore", 60000>[songId]; ///< a goal until the player has beaten it

    /// Returns the stars, crowns or cups won in this mode, up to three.
    Stored<int>& prizes(SongData::Mode mode) const {
        return mode == SongData::Endless ? cups : mode == SongData::Hard ? crowns : stars;
    }
    /// Returns the best score in this mode.
    Stored<int>& best(SongData::Mode mode = SongData::Normal) const {
        return mode == SongData::Endless ? Saved<int, "ScoreEndlessNum">[songId]
               : mode == SongData::Hard  ? Saved<int, "ScoreHardNum">[songId]
                                         : Saved<int, "ScoreNum">[songId];
    }
    /// Returns the number of the furthest note that the player has reached in this mode, counted from 1. 0: none yet.
    Stored<int>& furthestNote(SongData::Mode mode) const {
        return mode == SongData::Endless ? Saved<int, "HighPointEndless">[songId]
               : mode == SongData::Hard  ? Saved<int, "HighPointHard">[songId]
                                         : Saved<int, "HighPoint">[songId];
    }
};

inline SongRecord RecordOf(const SongData& song) { return {song.SongId}; }
