#pragma once
#include "engine/sound/Clip.h"
#include "engine/time/Clock.h"

#include <memory>
#include <span>

struct Voice;

/// Something that plays one clip at a time. What is written here is heard with the next samples that the card takes.
///
///     Source music;
///     music.clip = song;
///     music.volume = 0.8f;         // fades write it every frame
///     music.Play(12);              // at once and to the sample, from 12 s
///     music.Follow(clock, 0.05);   // or: always 0.05 s behind the level's clock, at its speed
class Source {
public:
    std::shared_ptr<const Clip> clip; ///< another one ends what plays
    float volume = 1;
    float speed = 1; ///< tempo and pitch together
    bool loop = false;
    double time = 0;      ///< what is heard now, in seconds of the clip; may be set while it plays
    bool playing = false; ///< turns false by itself at the end of the clip

    Source();
    ~Source();
    Source(const Source&) = delete;
    Source& operator=(const Source&) = delete;

    /// Before 0 counts as 0; at or past the end nothing plays.
    void Play(double from = 0);
    void Stop();

    /// Keeps what is heard at the clock's time minus `offset`; below 0 is silence until its time. While the clock
    /// stands still so does the sound. Ends with the clock, `Play` or `Stop`.
    void Follow(const Clock& clock, double offset = 0);

    /// Seconds between what is heard and what the clock wants to be heard; 0 without a clock.
    double clockError() const { return distance; }

    /// How strong 128 stretches of pitch, from low to high, are in what is heard now, on the left side and before the
    /// volume: a pure tone at full strength reads about 1. False while nothing plays.
    bool Spectrum(std::span<float, 128> strengths) const;

    /// Called by `Sound`, while nothing is mixed.
    void Begin(std::span<Voice> voices, double from);
    void Advance(double before, double now, double next);
    void Leave();
    void Forget(const Clock& ended);

private:
    void NoticeEnd();

    const Clock* clock = nullptr;
    double offset = 0;
    Voice* voice = nullptr;
    bool anew = false;
    double shown = 0;
    double distance = 0;
};
