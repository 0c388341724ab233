#pragma once
#include "level/LevelRun.h"

#include <functional>

/// Plays whole levels without a screen.
namespace Simulation {

inline constexpr float PlayerSpeed = 35;

/// How far aside the ball is at a time when it meets the middle of every block.
float PathAt(const LevelRun& run, float clock);

/// Where a finger must be for that, as a share of the column's width; `step` is how far the clock goes in a frame.
float FingerAt(const LevelRun& run, float clock, float playerSpeed = PlayerSpeed, float step = 1 / 60.0f);

/// Where the finger is at a time. The default plays perfectly.
using Steer = std::function<float(const LevelRun&, float clock)>;

struct Result {
    RunScore score;
    int landings = 0;
    std::vector<int> falls; ///< rows of the chart where the ball fell, from 1; each time it was revived
    float seconds = 0;
};

Result Simulate(
    std::span<const ChartNote> notes, int HP = 1,
    const Steer& steer = [](const LevelRun& run, float clock) { return FingerAt(run, clock); },
    int mode = SongData::Normal);

} // namespace Simulation
