/*
 * `Begin` starts a new timeline when a clock is set, stopped or changes speed, and `Advance` moves
 * the reading along it.
 */
#include "engine/time/Clock.h"

#include "engine/sound/Sound.h"

#include <algorithm>

double Timeline::Reach(double shown, double before, double now) const {
    // Before `from`, covers the elapsed share of the gap: from 10 towards 12, one second into a
    // wait of four gives 10.5.
    const double reached = now >= from ? At(now) : shown + (seconds - shown) * (now - before) / (from - before);
    return std::max(shown, reached);
}

Clock::Clock() { Sound::Add(*this); }

Clock::~Clock() { Sound::Remove(*this); }

void Clock::Begin(double from) {
    if (!isRunning)
        upcoming = {from, seconds, 0};
    else if (seconds != lastSeconds || upcoming.speed == 0)
        upcoming = {from, seconds, speed};
    else if (upcoming.speed != speed)
        upcoming = {from, upcoming.At(from), speed};
    lastSeconds = seconds;
}

void Clock::Advance(double before, double now) {
    if (isRunning) seconds = upcoming.Reach(seconds, before, now);
    lastSeconds = seconds;
}
