#pragma once
#include "music/Rhythm.h"

/// Returns a sound file that is just long enough for a road, with two drumbeats a second.
inline std::string DrumSong() {
    constexpr double seconds = 31;
    Rhythm rhythm(seconds, 8000);
    for (double time = 0; time < seconds; time += 0.5) rhythm.Drum(time, 180, 0.5f, 0.5f, 0.05);
    return rhythm.Wave();
}
