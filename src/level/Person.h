#pragma once
#include "level/LevelRun.h"

#include <random>

/// How well somebody plays.
struct Skill {
    float takesIn;  ///< seconds to look at one more block
    int ahead;      ///< blocks behind the next one that he looks at
    float reacts;   ///< seconds until he mends a move that went wrong
    float timing;   ///< by how much his moves begin too early or too late, seconds
    float trembles; ///< how far a quick move goes wrong, as a share of its speed
    float sloppy;   ///< how far any move goes wrong, in units
    float shortest; ///< seconds for the smallest move,
    float slower;   ///< and for every doubling of the way
    float quickest; ///< units in a second
    float lapses;   ///< share of the blocks at which he thinks of something else
};

/// Plays like a person: takes in one block after the other, reaches for it, trembles, comes late, has better and worse
/// days. He steers for Simulation::Simulate, which counts how often he falls.
class Person {
public:
    static constexpr Skill New{0.34f, 1, 0.25f, 0.085f, 0.038f, 0.7f, 0.12f, 0.15f, 26, 0.013f},
        Casual{0.255f, 2, 0.235f, 0.06f, 0.0315f, 0.52f, 0.09f, 0.125f, 36, 0.005f},
        Practised{0.185f, 3, 0.22f, 0.042f, 0.026f, 0.38f, 0.07f, 0.105f, 48, 0.002f};

    Person(const Skill& skill, unsigned day) : skill(skill), random(day), form(std::exp(Stray(0.14f))) {}

    /// Where his finger is at a time, as a share of the column's width.
    float operator()(const LevelRun& run, float clock);

private:
    Skill skill;
    std::mt19937 random;
    float form; ///< above 1 on a bad day
    float finger = 0.5f;

    std::vector<float> known; ///< since when he knows each block
    int aim = -1;             ///< the block that he reaches for
    int moves = 0;            ///< so often until now
    float due = 0;            ///< when the first move begins
    bool isMoving = false;
    float begin = 0, seconds = 0, from = 0, to = 0;

    float Stray(float spread) { return std::normal_distribution<float>(0, spread)(random); }
    void Look(const LevelRun& run, float clock);
    void Aim(const LevelRun& run);
    float PlaceOf(const NotePoint& point, float hand, float care);
    void Reach(float place, float hand, float clock, float left);
};
