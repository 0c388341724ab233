#pragma once
#include "engine/base/Signal.h"
#include "music/SongAnalyzer.h"

/// Tells of a song's rhythm while it plays, some frames ahead if wanted. Every frame is told once, in order. The world
/// of a level beats by `BeatPulse` instead, which needs no analysis.
///
///     rhythm.NewSong(analysis);
///     rhythm.onBeat.Add(*this, [this](Beat) { SongPulse(); });
///     rhythm.Update(clock.seconds);      // every frame of the game
class RhythmEventProvider {
public:
    int targetOffset = 0; ///< frames ahead

    Signal<Beat> onBeat;
    Signal<Beat, int> onSubBeat;             ///< 0 on the beat, 1 to 3 at each further quarter of it
    Signal<std::string_view, Onset> onOnset; ///< in "all", or in one band of the song
    Signal<Change> onChange;
    Signal<int> onFrameChanged;
    Signal<const SongAnalysis&> onNewSong;
    /// With each update: the frame and what is played of it, how long its beat is, and how much of that is over, 0
    /// to 1.
    Signal<float, float, float> timingUpdate;

    /// The analysis must last as long as it is played. Beginning later tells nothing of what lies before.
    void NewSong(const SongAnalysis& song, float seconds = 0);
    void Update(float seconds);

private:
    void FireFrameEvents(int frame) const;

    const SongAnalysis* song = nullptr;
    int next = 0;
};
