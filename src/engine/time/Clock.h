#pragma once

/// A time that passes evenly: what clocks read, and where in its clip a sound is, both against the time that is heard.
struct Line {
    double from = 0;
    double seconds = 0;
    double speed = 0;

    double At(double time) const { return seconds + (time - from) * speed; }

    /// The reading at `now` of who read `shown` at `before`: on the line, and until it begins straight towards it.
    double Reach(double shown, double before, double now) const;
};

/// A clock that runs with the sound card, so that music can follow it to the sample. The time scale does not touch it.
/// All three values may be written at any time; a running clock never goes back by itself.
///
///     Clock clock;
///     clock.seconds = 12.5;
///     clock.running = true;
///     music.Follow(clock);      // from now on 12.5 s and what comes after it is heard exactly when the clock says so
class Clock {
public:
    double seconds = 0;
    double speed = 1;
    bool running = false;

    Clock();
    ~Clock();
    Clock(const Clock&) = delete;
    Clock& operator=(const Clock&) = delete;

    /// For the sound that follows: the clock's coming time.
    const Line& line() const { return coming; }

    /// Called by `Sound`: what was written since the last call holds from this time on, the first that can be heard.
    void Begin(double from);
    void Advance(double before, double now);

private:
    Line coming;
    double shown = 0;
};
