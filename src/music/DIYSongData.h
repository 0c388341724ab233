#pragma once
#include "data/ChartNote.h"
#include "music/SongAnalyzer.h"

#include <string>

class Clip;
struct SongData;

/// What was heard in a song, kept by its name: who plays it again need not listen first.
namespace DIYSongData {

bool Serialize(const std::string& name, const SongAnalysis& song);

/// Nothing when there is none, or when it was made of a song of another length.
std::optional<SongAnalysis> Deserialize(const std::string& name, int totalFrames);

/// When the beats of one of the player's own songs fall, from its first note on. While nobody has listened to it, only
/// its notes are known. Songs of the game have an even tempo instead.
std::vector<float> BeatsOf(const SongData& song, const Clip& clip, const std::vector<ChartNote>& notes);

} // namespace DIYSongData
