#pragma once
#include "core/Values.h"
#include "level/RunScore.h"
#include "play/Entry.h"

/// After a fall below this progress, `ReviveWnd` suggests a restart rather than a revive.
inline constexpr float progressWorthReviving = 0.1f;
/// A run that ends below this progress doesn't count for daily tasks, and isn't announced as a new best.
inline constexpr float progressThatCounts = 0.3f;
/// Returns true if a run is announced as a new best.
constexpr bool IsNewBest(int score, int bestBefore, float progress) {
    return score > bestBefore && progress >= progressThatCounts;
}

/// Arrows show beginners the way in this song, until its first result.
inline constexpr int guidedSongId = 1001;

/// Counts runs that reached `progressThatCounts`. The player's own songs have to be played to the end.
STORED(int, songsPlayed, "SongsPlayed", 0);

struct RunResult {
    SongData* song = nullptr;
    RunScore score;
    bool isFinished = false; ///< played to the end of the song
    SongData::Mode mode = SongData::Normal;
    int world = 0;
    int stars = 0;
    int newStars = 0;       ///< stars that the player didn't have in this song yet
    int collectedStars = 0; ///< new stars that count towards star tasks and balls
    int grade = 1;          ///< 1 to 3, for how much of the song was played
    int diamonds = 0;       ///< diamonds paid for the run, including those found on the road
    int foundDiamonds = 0;  ///< diamonds found on the road; a video adds three times as many
    int snowflakes = 0;     ///< only during the festival
    bool isNewBest = false;
    int bestBefore = 0;        ///< best score in this mode before the run
    bool keepsStars = true;    ///< false if the stars don't count yet, because the song is only free today
    bool hasFullCombo = false; ///< in this run or an earlier one
    bool isFirstFullCombo = false;
    float progress = 0; ///< how much of the song was played, from 0 to 1
};

/// Records a run and pays for it. Everything is saved together, so if the game is killed, the run counts once or not at
/// all. `progress` is how much of the song was played: 1 is all of it, and endless runs can go beyond that.
RunResult SettleRun(const Entry& entry, const RunScore& score, float progress, bool isFinished, float songSeconds = 80);

/// Call this when the result is shown. Counts the result. After the tutorial, also unlocks the tutorial's song.
void OnResultShown(const RunResult& result);

// Ids of balls from the road and from star tasks, or 0. They stay until the player has closed the window about them.
STORED(int, foundBall, "FoundBallToShow", 0);
STORED(int, taskBall, "TaskBallToShow", 0);

/// Returns the extra diamonds for watching a video after the run.
int VideoDiamonds(const RunResult& result);
void GiveVideoDiamonds(const RunResult& result);
