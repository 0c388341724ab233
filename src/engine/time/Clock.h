#pragma once

/// A value that grows evenly with the time at which sound is heard: the reading of a clock, or the position in a clip.
struct Line {
    double from = 0;
    double seconds = 0;
    double speed = 0;

    double At(double time) const { return seconds + (time - from) * speed; }

    /// Returns the reading at `now` for a clock that read `shown` at `before`. Until the line starts, the reading moves
    /// evenly towards its first value. The reading never goes back.
    double Reach(double shown, double before, double now) const;
};

/// A clock that runs in step with the sound card, so that music can follow it to the sample. It ignores `Time::scale`.
/// All three values can be set at any time. A running clock never goes back unless it is set.
///
///     Clock clock;
///     clock.seconds = 12.5;
///     clock.running = true;
///     music.Follow(clock);      // the music is always where the clock says
class Clock {
public:
    double seconds = 0;
    double speed = 1;
    bool running = false;

    Clock();
    ~Clock();
    Clock(const Clock&) = delete;
    Clock& operator=(const Clock&) = delete;

    /// Returns the next readings, for sources that follow this clock.
    const Line& line() const { return coming; }

    /// Called by `Sound`. Applies what was set since the last call. `from` is the earliest time that can still be
    /// heard.
    void Begin(double from);
    void Advance(double before, double now);

private:
    Line coming;
    double shown = 0;
};
