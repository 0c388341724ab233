#pragma once
#include "core/Values.h"
#include "level/RunScore.h"
#include "play/Entry.h"

/// Who falls sooner has hardly begun: he starts again rather than going on.
inline constexpr float worthReviving = 0.1f;
/// Who leaves sooner has not played the song: no record is cheered, and no task of the day counts it.
inline constexpr float countsAsPlayed = 0.3f;

/// Songs played. Who stops one of his own was trying it out.
STORED(int, songsPlayed, "SongsPlayed", 0);

/// What a run has brought, once it is over.
struct RunResult {
    SongData* song = nullptr;
    RunScore score;
    bool finished = false; ///< it came to the end of the song
    SongData::Mode mode = SongData::Normal;
    int stars = 0;          ///< of this run
    int newStars = 0;       ///< more than ever before in this song
    int collectedStars = 0; ///< those of them that count for the collection
    int grade = 1;          ///< 1 to 3, by how far it went
    int diamonds = 0;
    int foundDiamonds = 0; ///< the part of them that lay on the road; a video adds three times as many
    int snowflakes = 0;    ///< found on the way, during the festival
    bool isNewBest = false;
    int bestBefore = 0;        ///< on this kind of road
    bool keepsStars = true;    ///< those of a song that is only lent for today count once it is the player's
    bool hasFullCombo = false; ///< now or in an earlier run
    bool isFirstFullCombo = false;
    float progress = 0; ///< the share of the song that was played
};

/// Books a run into the player's records and pays for it. When this returns all of it is saved together: a killed game
/// has counted it once or not at all. `progress` is the share of the song that was played, `songSeconds` its length.
RunResult SettleRun(const Entry& entry, const RunScore& score, float progress, bool finished, float songSeconds = 80);

/// The player sees the result now.
void PrepareResult(const RunResult& result);

/// Balls that runs have brought, from the road and by a star task, until the player is told.
inline Value<int> foundBall{0}, taskBall{0};

/// How many more diamonds a video brings, and their booking.
int VideoDiamonds(const RunResult& result);
void GiveVideoDiamonds(const RunResult& result);
