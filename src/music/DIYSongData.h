#pragma once
#include "music/SongAnalyzer.h"

#include <string>

/// What was heard in a song, kept by its name: who plays it again need not listen first.
namespace DIYSongData {

bool Serialize(const std::string& name, const SongAnalysis& song);

/// Nothing when there is none, or when it was made of a song of another length.
std::optional<SongAnalysis> Deserialize(const std::string& name, int totalFrames);

} // namespace DIYSongData
