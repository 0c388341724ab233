#pragma once
#include "engine/base/Signal.h"
#include "music/SongAnalyzer.h"

/// Reports the rhythm of a song while it plays, or some frames ahead. It reports every frame once, in order. The world
/// of a level uses `BeatPulse` instead, which needs no analysis.
///
///     rhythm.Start(analysis);
///     rhythm.onBeat.Add(*this, [this](Beat) { BlinkLamp(); });
///     rhythm.Update(clock.seconds);      // every frame of the game
class RhythmEventProvider {
public:
    Signal<Beat, int> onSubBeat;             ///< the beat, and how many quarters of it have passed, 0 to 3
    Signal<std::string_view, Onset> onOnset; ///< the band's name, or "all"

    /// Starts at `seconds` into the song and skips earlier events. `song` must stay alive while it plays.
    void Start(const SongAnalysis& song, float seconds = 0);
    void Update(float seconds);

    // The members below are not used yet.
    int framesAhead = 0; ///< events come early by this many frames
    Signal<Beat> onBeat;
    Signal<Change> onChange;
    Signal<int> onFrameChanged;
    Signal<const SongAnalysis&> onNewSong;
    /// Sent with every update: the current frame, the length of the beat in frames, and its progress from 0 to 1.
    Signal<float, float, float> onUpdate;

private:
    void FireFrameEvents(int frame) const;

    const SongAnalysis* song = nullptr;
    int nextFrame = 0;
};
