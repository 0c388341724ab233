#pragma once
#include "core/Daily.h"
#include "data/SongTable.h"
#include "engine/render/Picture.h"
#include "engine/sound/AudioFile.h"
#include "music/BasicController.h"
#include "music/SongAnalyzer.h"

#include <filesystem>
#include <memory>

class Clip;

/// What became of a sound file: a song with its notes, or the reason why not.
struct DIYSong {
    std::string name;
    std::filesystem::path file;
    std::shared_ptr<const Clip> clip = {};
    AudioFile::Tags tags = {};
    std::optional<Picture> cover = {};
    SongAnalysis analysis = {};
    std::vector<DraftNote> notes = {};

    std::string problem = {}; ///< the key of a text for the player; empty when all went well
    std::string details = {}; ///< for the log
};

namespace DIYSongImporter {

/// Where the charts of the player's own songs lie.
std::filesystem::path Folder();
/// The picture that came with a song's file, beside its chart.
std::filesystem::path CoverOf(std::string_view name);

/// Decodes and listens. Takes a second or two: work for a Job, which tells how far it is and can be cancelled.
///
///     Job::Start<DIYSong>(*this, [file](JobSide& side) { return DIYSongImporter::Import(file, side); },
///                         [this](DIYSong song) { … });
DIYSong Import(const std::filesystem::path& file, JobSide& side);

/// Puts an imported song among the player's own; on the main thread. Nothing when its chart cannot be written.
SongData* Keep(const DIYSong& song);
/// Leads a song to its sound again when the file has moved, or when the saves have come to another computer. False when
/// it is nowhere: the song waits until it is back.
bool FindSound(SongData& song);
/// The song that was made of this file, unless the file is newer than its road.
SongData* Find(const std::filesystem::path& file);
/// Whether this is the second name that a song's sound has among the saves.
bool IsLink(const std::filesystem::path& file);
/// Takes away all that the game keeps of it, but for its results: they come back with a song of this name.
void Forget(std::string_view name);

STORED_BY_ID(Calendar::Moment, playedAt, "OwnSongPlayedAt", Daily::never);
/// The player's own songs. The one played last comes first, those that miss their sound come last, and one whose file
/// has been deleted goes with the next start of the game.
SongList Songs();

} // namespace DIYSongImporter
