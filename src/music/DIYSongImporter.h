#pragma once
#include "core/Daily.h"
#include "data/SongTable.h"
#include "engine/render/Picture.h"
#include "engine/sound/AudioFile.h"
#include "music/ChartMaker.h"
#include "music/SongAnalyzer.h"

#include <filesystem>
#include <memory>

class Clip;

/// One of the player's sound files, which may not have a road yet.
struct DIYSongFile {
    std::filesystem::path file;
    std::string title, artist;
};

/// The result of importing a sound file: a song with its notes, or the reason why it failed.
struct DIYSong {
    std::string name;
    std::filesystem::path file;
    std::shared_ptr<const Clip> clip = {};
    AudioFile::Tags tags = {};
    std::optional<Picture> cover = {};
    SongAnalysis analysis = {};
    std::vector<DraftNote> notes = {};

    std::string problem = {}; ///< key of the text for the player; empty if the import succeeded
    std::string details = {}; ///< what went wrong, for the log
};

namespace DIYSongImporter {

/// Returns the folder with the charts of the player's own songs.
std::filesystem::path Folder();
/// Returns the path of the cover that came with a song's file.
std::filesystem::path CoverOf(std::string_view name);

/// Decodes and analyses a song. This takes a second or two, so run it as a `Job`, which shows its progress and can
/// cancel it.
///
///     Job::Start<DIYSong>(*this, [file](JobStatus& status) { return DIYSongImporter::Import(file, status); },
///                         [this](DIYSong song) { … });
DIYSong Import(const std::filesystem::path& file, JobStatus& status);

/// Adds an imported song to the player's own songs. Call it on the main thread. Returns nullptr if the chart can't be
/// written.
SongData* Add(const DIYSong& song);
/// If the song's file has moved, or the saves have been copied to another computer, looks for the sound and updates
/// `song.File`. Returns false if it can't be found.
bool FindSound(SongData& song);
/// Returns the song made from this file, or nullptr if there is none or the file has changed since. Only looks at this
/// file, so lists can call it for every row.
SongData* Find(const std::filesystem::path& file);
/// Returns true if the file or folder exists. Those on a network drive count as missing until the drive responds. The
/// game waits up to a second for that, or 20 ms while another path is still being checked.
bool IsReachable(const std::filesystem::path& path);
/// Returns when the file was last changed. Missing files, and those on a drive that doesn't respond, count as very old.
std::filesystem::file_time_type ChangedAt(const std::filesystem::path& file);
/// If a file has no title, takes title and artist from its name, such as "07 June Ferrant - Rain".
void CompleteTags(AudioFile::Tags& tags, std::string_view name);
/// Returns true if the file is one of the links to sound files that the game keeps in its saves.
bool IsLink(const std::filesystem::path& file);
/// Deletes the song's chart, tags, cover and analysis, and the link to its sound file. Keeps its results, in case the
/// player imports it again.
void Forget(std::string_view name);

STORED_BY_ID(Calendar::Moment, playedAt, "OwnSongPlayedAt", Daily::never);
/// Returns the player's own songs: the most recently played first, then those whose file can't be found. Songs whose
/// file has been deleted disappear at the next start of the game.
SongList Songs();
/// Returns what `Songs` returned last, without looking at the disk again.
const SongList& KnownSongs();
/// Returns the most recently played of the player's own songs, or nullptr. Leaves out songs whose file can't be found.
SongData* LastPlayed();
/// Returns the player's other imported songs whose file can be found: first the next ones in the same folder, then the
/// least recently played. Returns an empty list if `song` is one of the game's.
SongList NextAfter(const SongData& song);
/// Returns the next sound files in the same folder, sorted by name; the first one follows the last. Returns none for
/// links in the saves, because their folder isn't an album. Reads the files' tags, so call it in a `Job`.
std::vector<DIYSongFile> NextInFolder(const std::filesystem::path& file, JobStatus& status);

} // namespace DIYSongImporter
