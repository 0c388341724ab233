#pragma once

/// Where the ball landed. PERFECTPLUS is the exact middle, PERFECT the light plate, GOOD the rest of the block.
enum class ScoreGrade { None, PERFECT, PERFECTPLUS, GOOD };

/// Score, lives and counters of one run.
struct RunScore {
    int Score = 0;
    int PerfectCombo = 0;
    bool IsFullCombo = true;
    int StarCount = 0; ///< stars, crowns on a hard road, or cups in an endless run
    int DiamondGainCount = 0;
    int PerfectCount = 0, PerfectPlusCount = 0, GoodCount = 0;
    int AllPerfectNum = 0;  ///< beats with a perfect landing
    int AllBeatNoteNum = 0; ///< beats on the road
    int lifeNum = 1;
    int totalLifeNum = 1;
    int DiscoverBallId = 0; ///< id of the ball picked up last, or 0

    // buffs of the player's ball
    float AddScoreGetRate = 1, AddGoldGetRate = 1;
    float PerfectRate = 1;   ///< multiplies the points of perfect landings
    int PerfectRateNum = -1; ///< how many landings PerfectRate still applies to; negative: all of them
    int NormalToPerfect = 0; ///< how many good landings still count as perfect
    int reviveLifeNum = 0;   ///< lives after a revive

    /// Returns the score at the start of a run. HP is the song's number of lives; 0 also gives one.
    static RunScore ResetData(int HP);

    int Landings() const { return PerfectCount + PerfectPlusCount + GoodCount; }
    int ScoreMultiple() const { return PerfectCombo / 15 + 1; }
    float Accuracy() const { return AllBeatNoteNum > 0 ? float(AllPerfectNum) / float(AllBeatNoteNum) : 0; }

    /// Applies the ball's diamond buff, rounding up.
    int AtRate(int diamonds) const;

    /// Scores a landing and updates the combo. `times` is how often the block counts. Returns the points.
    int Pay(ScoreGrade grade, int times = 1);

    void Gain(int points);
    void BreakCombo();
    void ModifyStarCount(int delta);

    /// Returns true when none are left.
    bool LoseLife() { return --lifeNum < 1; }
    void LoseAllLives() { lifeNum = 0; }

    /// Sets the lives after a fall. 0 restores all of them.
    void ResumeLife(int num);
};
