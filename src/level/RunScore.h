#pragma once

/// How well a landing was: on the very middle, on the plate, on the rest of the block.
enum class ScoreGrade { None, PERFECT, PERFECTPLUS, GOOD };

/// The numbers of one run.
struct RunScore {
    int Score = 0;
    int PerfectCombo = 0;
    bool IsFullCombo = true;
    int StarCount = 0; ///< crowns on a hard chart, cups in an endless run
    int DiamondGainCount = 0;
    int PerfectCount = 0, PerfectPlusCount = 0, GoodCount = 0;
    int AllPerfectNum = 0;  ///< beats landed perfectly
    int AllBeatNoteNum = 0; ///< beats of the song
    int lifeNum = 1;
    int totalLifeNum = 1;
    int DiscoverBallId = 0; ///< the ball found on the road, if any

    // what the player's ball adds
    float AddScoreGetRate = 1, AddGoldGetRate = 1;
    float PerfectRate = 1;   ///< times the points of perfect landings
    int PerfectRateNum = -1; ///< of so many; below 0 of all
    int NormalToPerfect = 0; ///< so many good landings still count as perfect
    int reviveLifeNum = 0;   ///< lives that a revive gives

    /// A song without lives of its own gives one.
    static RunScore ResetData(int HP);

    int Landings() const { return PerfectCount + PerfectPlusCount + GoodCount; }
    int ScoreMultiple() const { return PerfectCombo / 15 + 1; }
    float Accuracy() const { return AllBeatNoteNum > 0 ? float(AllPerfectNum) / float(AllBeatNoteNum) : 0; }

    /// So many diamonds at the ball's rate: rounded up, but for the crumbs that it leaves.
    int AtRate(int diamonds) const;

    /// Pays a landing, some blocks several times, and moves the combo on. Gives the points.
    int Pay(ScoreGrade grade, int times = 1);

    void Gain(int points);
    void BreakCombo();
    void ModifyStarCount(int delta);

    /// True when none is left.
    bool LoseLife() { return --lifeNum < 1; }
    void LoseAllLives() { lifeNum = 0; }

    /// 0 restores all of them. A ball may give more than the song does.
    void ResumeLife(int num);
};
