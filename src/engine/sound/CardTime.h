#pragma once

/// Works out when each sample is heard, in game time. The card requests sound at irregular intervals, so the time
/// follows the system's clock, with slow corrections to match the card.
struct CardTime {
    double next = 0;  ///< when the next mixed sample will be heard, in seconds since `Sound::Start`
    double ahead = 0; ///< game time minus the system's, in seconds

    double GameTimeAt(double systemTime) const { return systemTime + ahead; }

    /// Call this when the card requests the next part, which lasts `seconds`. The part before it is still playing.
    void OnRequest(double systemTime, double seconds);

    /// Call this while nothing is played. The next request then resets the time.
    void Pause() { lastRequest = -1; }

private:
    double lastRequest = -1; ///< system time in seconds; below 0, the next request resets the time
    int requests = 0;        ///< requests since the time was last reset
    int oneSidedErrors = 0;  ///< requests in a row that were all late, or all early
    double errorSum = 0;     ///< sum of the one-sided errors, in seconds
};
