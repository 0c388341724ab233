#pragma once
#include "engine/base/Fields.h"

#include <span>
#include <vector>

class SongPulse;

struct Beat {
    float length = 0; ///< frames from beat to beat
    float bpm = 0;    ///< beats per minute of the whole song, rounded
    int index = 0;    ///< frame number
    float time = 0;   ///< seconds into the song, more exact than `index`
    FIELDS(length, bpm, index, time)
};

/// Finds the beats of a song.
class BeatTracker {
public:
    BeatTracker() = default;
    explicit BeatTracker(const SongPulse& pulse);
    /// Not used yet. Finds beats from changes in loudness alone.
    BeatTracker(std::span<const float> flux, float frameSeconds);

    const std::vector<Beat>& beats() const { return found; }

    float Tempo() const; ///< beats per minute in most of the song, or 0 without beats

    Beat NextBeat(float index) const;      ///< first beat at or after this frame, or the last one
    Beat PreviousBeat(float index) const;  ///< last beat before this frame, or the first one
    float BeatProgress(float index) const; ///< 0 just after a beat, rising to 1 at the next

    /// Returns 1 on a beat, 2 halfway to the next, 4 after a quarter and after three quarters, else 0. Parts of a beat
    /// that are shorter than `minFrames` don't count.
    int BeatPart(int index, float minFrames = 0) const;

    FIELDS(frameLength, found)

private:
    void SetBeats(const std::vector<float>& times);

    float frameLength = 0; ///< seconds
    std::vector<Beat> found;
};
