#include "music/DIYSongData.h"

#include "engine/store/Records.h"

namespace {

Files::Path FileOf(const std::string& name) { return Files::Cache("rhythm") / (name + ".json"); }

} // namespace

bool DIYSongData::Serialize(const std::string& name, const SongAnalysis& song) {
    return Records::Save(FileOf(name), song);
}

std::optional<SongAnalysis> DIYSongData::Deserialize(const std::string& name, int totalFrames) {
    auto song = Records::Load<SongAnalysis>(FileOf(name));
    return song && song->totalFrames == totalFrames ? song : std::nullopt;
}
