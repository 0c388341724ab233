#pragma once
#include "engine/time/Time.h"

#include <cmath>
#include <limits>

/// Lets something happen as often as it likes, but not more often than that.
///
///     TimeGate notices;
///     if (notices.Open(0.2)) Sounds::Play("click");   // at once, then at most every 0.2 s
class TimeGate {
public:
    /// The clock is real time, unless the caller reads another one.
    bool Open(double seconds, double now = Time::real) {
        const bool opens = CanOpen(seconds, now);
        if (opens) last = now;
        return opens;
    }
    /// The same, and afterwards it keeps to whole multiples of that time, as a clock strikes.
    bool OpenInStep(double seconds, double now = Time::real) {
        const bool opens = Open(seconds, now);
        if (opens) last = (std::floor(now / seconds) + 1) * seconds;
        return opens;
    }
    bool CanOpen(double seconds, double now = Time::real) const { return now - last >= seconds; }

private:
    double last = -std::numeric_limits<double>::infinity();
};
