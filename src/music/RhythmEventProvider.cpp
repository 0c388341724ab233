/*
 * Turns the clock of a playing song into events by walking through the frames of its analysis.
 * `Update` catches up on all frames since the last call, so a slow game frame delays events but
 * loses none. After a jump back, call `Start` again, because `nextFrame` only moves forward.
 */
#include "music/RhythmEventProvider.h"

#include <algorithm>

void RhythmEventProvider::Start(const SongAnalysis& analysis, float seconds) {
    song = &analysis;
    nextFrame = int(seconds / SongAnalyzer::frameSeconds);
    onNewSong(analysis);
}

void RhythmEventProvider::Update(float seconds) {
    if (!song) return;
    const float now = seconds / SongAnalyzer::frameSeconds + float(std::max(framesAhead, 0));
    while (nextFrame <= std::min(int(now), song->totalFrames - 1)) FireFrameEvents(nextFrame++);
    const auto& beats = song->beatTracker;
    onUpdate(now, beats.NextBeat(now).length, beats.BeatProgress(now));
}

void RhythmEventProvider::FireFrameEvents(int frame) const {
    onFrameChanged(frame);
    for (const auto& band : song->bands)
        if (const auto onset = band.heard.OnsetAt(frame)) onOnset(band.name, *onset);
    if (const auto onset = song->all.OnsetAt(frame)) onOnset("all", *onset);

    const auto& beats = song->beatTracker;
    if (const int part = beats.BeatPart(frame)) {
        // Parts 1 and 2 are quarters 0 and 2. For any other part the progress decides: 0.25 gives
        // quarter 1, and 0.75 gives quarter 3.
        const int quarter = part == 1 ? 0 : part == 2 ? 2 : beats.BeatProgress(float(frame)) < 0.5f ? 1 : 3;
        const Beat beat = quarter == 0 ? beats.NextBeat(float(frame)) : beats.PreviousBeat(float(frame));
        if (quarter == 0) onBeat(beat);
        onSubBeat(beat, quarter);
    }

    const auto change = std::ranges::lower_bound(song->changes, frame, {}, &Change::index);
    if (change != song->changes.end() && change->index == frame) onChange(*change);
}
