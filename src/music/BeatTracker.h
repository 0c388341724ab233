#pragma once
#include "engine/base/Fields.h"

#include <span>
#include <vector>

class SongPulse;

struct Beat {
    float length = 0; ///< in frames
    float bpm = 0;    ///< whole beats a minute, as in most of the song
    int index = 0;    ///< its frame
    float time = 0;   ///< in seconds, more exactly
    FIELDS(length, bpm, index, time)
};

/// The beats of a song, and questions that playing asks about them.
class BeatTracker {
public:
    BeatTracker() = default;
    explicit BeatTracker(const SongPulse& pulse);
    /// By nothing but how the loudness changes from frame to frame.
    BeatTracker(std::span<const float> flux, float frameLength);

    const std::vector<Beat>& beats() const { return found; }

    float Tempo() const; ///< beats a minute in most of the song, 0 without beats

    Beat NextBeat(float index) const;   ///< at or after the frame, the last one when there is none
    Beat PrevBeat(float index) const;   ///< before the frame, the first one when there is none
    float BeatTimer(float index) const; ///< 0 just after a beat, growing to 1 at the next

    /// 1 on a beat, 2 halfway, 4 at a quarter or three; 0 elsewhere, and for parts shorter than `min` frames.
    int IsBeat(int index, float min = 0) const;

    FIELDS(frameLength, found)

private:
    void Keep(const std::vector<float>& times);

    float frameLength = 0;
    std::vector<Beat> found;
};
