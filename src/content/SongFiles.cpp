#include "content/SongFiles.h"

#include "engine/base/Log.h"

std::optional<std::string> NoteLoader::Load(const SongData& song, bool hard) {
    auto file = song.SongId < 0 ? DIYFile(song.Note)
                                : Files::Assets(fmt::format("charts/{}{}.txt", song.Note, hard ? "-hard" : ""));
    auto chart = Files::Read(file);
    if (!chart) Log::Warning("{}: no {}chart", song.Name, hard ? "hard " : "");
    return chart;
}

Files::Path NoteLoader::DIYFile(std::string_view note) { return Files::Saves(fmt::format("charts/{}.txt", note)); }

std::shared_ptr<const SongLoad> SongAudioLoader::Load(std::string_view file) {
    auto ours = Files::Assets(fmt::format("songs/{}.flac", file));
    return Songs::Load(ours.empty() ? Files::Path(file) : ours);
}
