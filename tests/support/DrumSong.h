#pragma once
#include "music/Rhythm.h"

/// Returns a sound file with two drumbeats a second. By default, it is just long enough for a road.
inline std::string DrumSong(double seconds = 31, int channels = 1) {
    Rhythm rhythm(seconds, 8000);
    for (double time = 0; time < seconds; time += 0.5) rhythm.Drum(time, 180, 0.5f, 0.5f, 0.05);
    return rhythm.Wave(channels);
}
