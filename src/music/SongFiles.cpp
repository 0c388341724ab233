/*
 * Finds the chart and the recording that belong to a song. A negative `SongId` marks a player's
 * own song, whose chart lies in the importer's folder. Everything else is looked up on the content
 * server by names built here.
 */
#include "music/SongFiles.h"

#include "content/ContentServer.h"
#include "engine/base/Log.h"
#include "engine/store/Files.h"
#include "music/DIYSongImporter.h"

namespace {

Files::Path OwnChart(std::string_view name) { return DIYSongImporter::Folder() / fmt::format("{}.txt", name); }
std::string ChartName(const SongData& song, bool isHard) {
    return fmt::format("charts/{}{}.txt", song.Note, isHard ? "-hard" : "");
}
std::string SoundName(std::string_view file) { return fmt::format("songs/{}.flac", file); }

} // namespace

std::optional<std::string> SongFiles::ChartText(const SongData& song, bool isHard) {
    // An own song has a single chart, so `isHard` makes no difference to its file.
    auto file = song.SongId < 0 ? OwnChart(song.Note) : ContentServer::Find(ChartName(song, isHard));
    auto chart = Files::Read(file);
    if (!chart) Log::Warning("{}: the {}chart is missing", song.Name, isHard ? "hard " : "");
    return chart;
}

std::shared_ptr<const SongLoad> SongFiles::LoadSound(std::string_view file) {
    auto ours = ContentServer::Find(SoundName(file));
    // If the content server knows no such song, the name is taken as the path of a player's file.
    return Recordings::Load(ours.empty() ? Files::Path(file) : ours);
}

Ref<Running> SongFiles::Fetch(const SongData& song) {
    if (song.SongId < 0) return {};
    std::vector<std::string> names{SoundName(song.File), ChartName(song, false)};
    // Request the hard chart only for songs that have one.
    if (song.ExistHardLevel == 1) names.push_back(ChartName(song, true));
    return ContentServer::Fetch(names);
}

float SongFiles::DownloadProgress(const SongData& song) { return ContentServer::Progress(SoundName(song.File)); }
