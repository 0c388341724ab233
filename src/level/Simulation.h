#pragma once
#include "level/LevelRun.h"
#include "level/LevelSettings.h"

#include <functional>

/// Plays whole songs without a screen, for tests and tools.
namespace Simulation {

/// Returns the x of a ball that lands on the middle of every block.
float PathAt(const LevelRun& run, float clock);

/// Returns where the finger has to be to move the ball along `PathAt`, from 0 to 1 across the playfield.
float FingerAt(const LevelRun& run, float clock, float steeringSpeed = LevelSettings::usualSteeringSpeed,
               float frameSeconds = 1 / 60.0f);

/// Returns where the finger is, from 0 to 1 across the playfield.
using Steer = std::function<float(const LevelRun&, float clock)>;

struct Result {
    RunScore score;
    int landings = 0;
    std::vector<int> falls; ///< chart rows where the ball fell, counted from 1; it is revived each time
    float seconds = 0;
};

/// Plays a song to its end. The default `steer` plays it perfectly.
Result Simulate(
    std::span<const ChartNote> notes, int lives = 1,
    const Steer& steer = [](const LevelRun& run, float clock) { return FingerAt(run, clock); },
    SongData::Mode mode = SongData::Normal);

} // namespace Simulation
