/*
 * Loads charts and recordings either from the game's assets or from the player's own files. For
 * charts the sign of the song's id decides between them, for recordings whether the game has one
 * of that name.
 */
#include "content/SongFiles.h"

#include "engine/base/Log.h"
#include "engine/store/Files.h"
#include "music/DIYSongImporter.h"

static Files::Path OwnChart(std::string_view name) { return DIYSongImporter::Folder() / fmt::format("{}.txt", name); }

std::optional<std::string> NoteLoader::Load(const SongData& song, bool hard) {
    // The player's own songs have a single chart, so `hard` doesn't change their path.
    auto file = song.SongId < 0 ? OwnChart(song.Note)
                                : Files::Assets(fmt::format("charts/{}{}.txt", song.Note, hard ? "-hard" : ""));
    auto chart = Files::Read(file);
    if (!chart) Log::Warning("{}: no {}chart", song.Name, hard ? "hard " : "");
    return chart;
}

void NoteLoader::DeleteDIYNote(std::string_view name) { DIYSongImporter::Forget(name); }

std::shared_ptr<const SongLoad> SongAudioLoader::Load(std::string_view file) {
    auto ours = Files::Assets(fmt::format("songs/{}.flac", file));
    // An empty path means that the game has no such recording, so `file` itself is taken as the
    // path.
    return Recordings::Load(ours.empty() ? Files::Path(file) : ours);
}
