#pragma once

/// Where the ball landed. PERFECTPLUS is the exact middle, PERFECT the glowing plate, GOOD the rest of the block.
enum class ScoreGrade { None, PERFECT, PERFECTPLUS, GOOD };

/// Score, lives and counters of one run.
struct RunScore {
    int total = 0;
    int combo = 0;
    bool isFullCombo = true;
    int stars = 0; ///< stars, crowns on a hard road, or cups in an endless run
    int diamonds = 0;
    int perfectCount = 0, perfectPlusCount = 0, goodCount = 0;
    int perfectBeats = 0; ///< beats with a perfect landing
    int beats = 0;        ///< beats on the road
    int lives = 1;
    int maxLives = 1;
    int foundBall = 0; ///< id of the ball picked up last, or 0

    // buffs of the player's ball
    float scoreRate = 1, diamondRate = 1;
    float perfectRate = 1;    ///< multiplies the points of perfect landings
    int perfectRateLeft = -1; ///< how many perfect landings perfectRate still applies to; negative: all of them
    int goodsToUpgrade = 0;   ///< how many good landings still count as perfect
    int livesAfterRevive = 0;

    /// Returns the score at the start of a run. Every run has at least one life.
    static RunScore WithLives(int lives);

    int Landings() const { return perfectCount + perfectPlusCount + goodCount; }
    int Multiplier() const { return combo / 15 + 1; }
    float Accuracy() const { return beats > 0 ? float(perfectBeats) / float(beats) : 0; }

    /// Returns a number of diamonds with the ball's buff applied, rounded up.
    int WithDiamondBuff(int count) const;

    /// Adds a landing and updates the combo. Returns the points for the landing. `pointsFactor` multiplies them.
    int AddLanding(ScoreGrade grade, int pointsFactor = 1);

    void AddPoints(int points);
    void BreakCombo();
    void AddStars(int count);

    /// Takes a life. Returns true if it was the last one.
    bool LoseLife() { return --lives < 1; }
    void LoseAllLives() { lives = 0; }

    /// Sets the lives, and raises their maximum if necessary. 0 restores all lives.
    void RestoreLives(int count);
};
