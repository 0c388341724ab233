#pragma once
#include "engine/time/Time.h"

#include <cmath>
#include <limits>

/// Limits how often something happens.
///
///     TimeGate warnings;
///     if (warnings.Open(5)) Log::Warning("…");   // at once, and then at most every 5 s
class TimeGate {
public:
    /// Returns true once, then false for the next `seconds`. Uses real time unless `now` says otherwise.
    bool Open(double seconds, double now = Time::real) {
        const bool opens = CanOpen(seconds, now);
        if (opens) lastOpened = now;
        return opens;
    }
    /// Like `Open`, but the gate opens again at a multiple of `seconds`, after at least one whole interval. With 10, a
    /// gate opened at 13 can open again at 30.
    bool OpenInStep(double seconds, double now = Time::real) {
        const bool opens = Open(seconds, now);
        if (opens) lastOpened = (std::floor(now / seconds) + 1) * seconds;
        return opens;
    }
    bool CanOpen(double seconds, double now = Time::real) const { return now - lastOpened >= seconds; }

private:
    double lastOpened = -std::numeric_limits<double>::infinity();
};
