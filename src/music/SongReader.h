#pragma once
#include "data/ChartNote.h"
#include "data/SongTable.h"
#include "engine/sound/Recordings.h"
#include "engine/time/Routine.h"

/// Loads the recording and the charts of a song before it is played, and downloads them first if necessary.
///
///     SongReader reader(song);
///     co_await Until([&reader] { return reader.IsDone(); });
///     notes = reader.Read().notes;
class SongReader {
public:
    explicit SongReader(SongData& song);
    SongReader(const SongReader&) = delete;
    ~SongReader() { download->Stop(); }

    /// Returns true when the song has been read, or if that has taken too long. Call it every frame until then,
    /// because it also starts to read the recording once the download is complete.
    bool IsDone();
    bool IsDownloading() const { return bool(download); }
    bool HasLostServer() const; ///< the server with the song can't be reached
    float progress() const;

    std::shared_ptr<const Clip> clip() const; ///< nullptr until it is loaded, or if the file has no sound
    std::string error() const { return sound ? sound->error : ""; }
    /// Returns a chart without notes if the song can't be played, or if `isHard` is true and it has no hard road.
    Chart Read(bool isHard = false) const;

private:
    SongData* song;
    Ref<Running> download;
    bool wasMissing;
    std::shared_ptr<const SongLoad> sound;
    double deadline = 0;
};
