#include "engine/time/Clock.h"

#include "engine/sound/Sound.h"

#include <algorithm>

double Line::Reach(double shown, double before, double now) const {
    const double reached = now >= from ? At(now) : shown + (seconds - shown) * (now - before) / (from - before);
    return std::max(shown, reached);
}

Clock::Clock() { Sound::Add(*this); }

Clock::~Clock() { Sound::Remove(*this); }

void Clock::Begin(double from) {
    if (!running)
        coming = {from, seconds, 0};
    else if (seconds != shown || coming.speed == 0)
        coming = {from, seconds, speed};
    else if (coming.speed != speed)
        coming = {from, coming.At(from), speed};
    shown = seconds;
}

void Clock::Advance(double before, double now) {
    if (running) seconds = coming.Reach(seconds, before, now);
    shown = seconds;
}
