#pragma once
#include "engine/sound/Clip.h"
#include "engine/time/Clock.h"

#include <memory>
#include <span>

struct Voice;

/// Plays one clip at a time. Changes are heard as soon as the sound card requests more sound.
///
///     Source music;
///     music.clip = song;
///     music.volume = 0.8f;         // can change every frame
///     music.Play(12);              // starts at 12 s
///     music.Follow(clock, 0.05);   // or stays 0.05 s behind a clock
class Source {
public:
    std::shared_ptr<const Clip> clip; ///< setting another clip stops the current one
    float volume = 1;
    float speed = 1; ///< changes tempo and pitch
    bool loops = false;
    double time = 0;        ///< position in the clip, in seconds; can be set while it plays
    bool isPlaying = false; ///< becomes false at the end of the clip

    Source();
    ~Source();
    Source(const Source&) = delete;
    Source& operator=(const Source&) = delete;

    /// Starts playing at `from` seconds, unless the clip is shorter.
    void Play(double from = 0);
    void Stop();

    /// Stays `offset` seconds behind a clock, and plays at its speed. The source is silent before the clip begins and
    /// while the clock is stopped. It keeps following until `Play` or `Stop` is called, or the clock is destroyed.
    void Follow(const Clock& clock, double offset = 0);

    /// Returns how many seconds the sound is ahead of its clock, or 0 without a clock.
    double clockError() const { return secondsAhead; }

    /// Measures the strength of 128 frequency bands, from low to high, in the clip's left channel at `time`. The
    /// strength of the loudest possible pure tone is about 1, whatever the `volume`. Returns false if nothing is
    /// playing.
    bool Spectrum(std::span<float, 128> strengths) const;

    // Only `Sound` calls these functions.

    /// Applies what was set in this frame. It can't be heard before `from`.
    void Begin(std::span<Voice> voices, double from);
    void Advance(double before, double now, double next);
    void Release();
    void Forget(const Clock& ended);

private:
    void CheckEnd();

    const Clock* clock = nullptr;
    double offset = 0; ///< seconds behind `clock`
    Voice* voice = nullptr;
    bool restarts = false; ///< `Play` or `Follow` was called, and `Begin` has to start a new voice
    double lastTime = 0;   ///< `time` after the last step, to notice if it was set since
    double secondsAhead = 0;
};
