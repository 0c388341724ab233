#pragma once
#include "data/ChartNote.h"
#include "music/SongAnalyzer.h"

#include <string>

class Clip;
struct SongData;

/// Saves the analysis of an imported song, so that levels can use its beats.
namespace DIYSongData {

bool Save(const std::string& name, const SongAnalysis& song);
void Remove(const std::string& name);

/// Returns nullopt if nothing was saved, or if the length of the song has changed.
std::optional<SongAnalysis> Load(const std::string& name, int totalFrames);

/// Returns the times of the beats in one of the player's own songs, in seconds, from its first note on. If its analysis
/// isn't saved, its notes count as beats. Returns an empty list for the game's songs, which have an even tempo.
std::vector<float> BeatsOf(const SongData& song, const Clip& clip, const std::vector<ChartNote>& notes);

} // namespace DIYSongData
