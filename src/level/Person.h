#pragma once
#include "level/LevelRun.h"

#include <random>

/// How well somebody plays. Times are in seconds, distances in units.
struct Skill {
    float secondsPerBlock;    ///< time to take in one more block
    int blocksAhead;          ///< how many blocks they see beyond the next one
    float reactionSeconds;    ///< time until they correct a bad move
    float timingSpread;       ///< how early or late their moves start (standard deviation)
    float tremble;            ///< how far quick moves miss, as a fraction of their speed (standard deviation)
    float sloppiness;         ///< how far any move misses its target (standard deviation)
    float shortestMove;       ///< duration of the smallest move
    float secondsPerDoubling; ///< added to shortestMove each time the distance doubles
    float topSpeed;           ///< top speed of the finger, units per second
    float lapseRate;          ///< fraction of the blocks where their mind wanders
};

/// Simulates a player with human weaknesses: they need time to see each block, tremble, are late, and have good and bad
/// days. Pass it to `Simulation::Simulate` to count how often they fall.
class Person {
public:
    static constexpr Skill New{0.34f, 1, 0.25f, 0.085f, 0.038f, 0.7f, 0.12f, 0.15f, 26, 0.013f},
        Casual{0.255f, 2, 0.235f, 0.06f, 0.0315f, 0.52f, 0.09f, 0.125f, 36, 0.005f},
        Practised{0.185f, 3, 0.22f, 0.042f, 0.026f, 0.38f, 0.07f, 0.105f, 48, 0.002f};

    Person(const Skill& skill, unsigned day) : skill(skill), random(day), clumsiness(std::exp(RandomError(0.14f))) {}

    /// Moves the finger and returns where it is, from 0 to 1 across the playfield. Call it once a frame.
    float operator()(const LevelRun& run, float clock);

private:
    Skill skill;
    std::mt19937 random;
    float clumsiness; ///< 1 on a usual day, more on a bad one
    float finger = 0.5f;

    std::vector<float> seenAt; ///< level clock when the player has taken in each block
    int aim = -1;              ///< index of the block the player is reaching for
    int moves = 0;             ///< number of moves made towards that block
    float moveDueAt = 0;       ///< level clock when the first move towards that block starts
    bool isMoving = false;
    /// The latest move: the level clock at its start, its duration, and the x at both ends.
    float moveStart = 0, moveSeconds = 0, moveFromX = 0, moveToX = 0;

    float RandomError(float spread) { return std::normal_distribution<float>(0, spread)(random); }
    void Look(const LevelRun& run, float clock);
    void Aim(const LevelRun& run);
    float AimedX(const NotePoint& point, float hand, float errorScale);
    void Reach(float place, float hand, float clock, float secondsLeft);
};
