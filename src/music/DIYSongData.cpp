/*
 * Keeps one analysis file per song name and turns it into beat times, falling back to the chart's
 * notes when no matching analysis loads.
 */
#include "music/DIYSongData.h"

#include "data/SongTable.h"
#include "engine/sound/Clip.h"
#include "engine/store/Records.h"

namespace {

Files::Path FileOf(const std::string& name) { return Files::Cache("rhythm") / (name + ".json"); }

} // namespace

bool DIYSongData::Save(const std::string& name, const SongAnalysis& song) { return Records::Save(FileOf(name), song); }
void DIYSongData::Remove(const std::string& name) { Files::Remove(FileOf(name)); }

std::optional<SongAnalysis> DIYSongData::Load(const std::string& name, int totalFrames) {
    auto song = Records::Load<SongAnalysis>(FileOf(name));
    return song && song->totalFrames == totalFrames ? song : std::nullopt;
}

std::vector<float> DIYSongData::BeatsOf(const SongData& song, const Clip& clip, const std::vector<ChartNote>& notes) {
    constexpr float nearSeconds = 0.05f;
    std::vector<float> beats;
    // The player's own songs have negative ids. Empty notes must be ruled out before
    // `notes.front()` is read below.
    if (song.SongId >= 0 || notes.empty()) return beats;
    if (const auto heard = Load(song.Note, SongAnalyzer::TotalFrames(clip.frames, clip.rate))) {
        // A beat may come slightly before the first note: if that starts at 2 s, a beat at 1.96 s
        // stays and one at 1.94 s is dropped.
        for (const auto& beat : heard->beatTracker.beats())
            if (beat.time > notes.front().StartTime - nearSeconds) beats.push_back(beat.time);
    } else {
        for (const auto& note : notes) beats.push_back(note.StartTime);
    }
    return beats;
}
