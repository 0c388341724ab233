#pragma once

/// Converts the time when a sound is heard, in seconds since `Sound::Start`, to the reading of a clock or the position
/// in a clip.
struct Timeline {
    double from = 0;    ///< time when the timeline starts
    double seconds = 0; ///< reading at `from`
    double speed = 0;   ///< 1 is normal, 0 is stopped

    double At(double time) const { return seconds + (time - from) * speed; }

    /// Returns the reading at `now` for a clock that read `shown` at `before`. Until the timeline starts, the reading
    /// moves evenly towards `seconds`. It never goes back.
    double Reach(double shown, double before, double now) const;
};

/// A clock that runs in step with the sound card, so that music can follow it exactly. It ignores `Time::scale`.
/// `seconds`, `speed` and `isRunning` can be set at any time. A running clock never goes back unless it is set.
///
///     Clock clock;
///     clock.seconds = 12.5;
///     clock.isRunning = true;
///     music.Follow(clock);      // the music is always where the clock says
class Clock {
public:
    double seconds = 0;
    double speed = 1;
    bool isRunning = false;

    Clock();
    ~Clock();
    Clock(const Clock&) = delete;
    Clock& operator=(const Clock&) = delete;

    /// Returns what this clock will show from now on, for sources that follow it.
    const Timeline& timeline() const { return upcoming; }

    /// Called by `Sound` at the end of a frame. Applies the frame's changes at `from`, when they can first be heard.
    void Begin(double from);
    /// Called by `Sound` at the start of a frame. Moves a running clock on.
    void Advance(double before, double now);

private:
    Timeline upcoming;
    double lastSeconds = 0; ///< `seconds` after the last `Begin` or `Advance`, to notice if it was set since
};
