#pragma once
#include "data/ChartNote.h"
#include "data/SongTable.h"
#include "engine/sound/Recordings.h"

/// Reads a song that is about to be played: its recording and its charts.
///
///     const SongReader reader(song);
///     co_await Until([&reader] { return reader.IsDone(); });
///     notes = reader.Read().notes;
class SongReader {
public:
    explicit SongReader(SongData& song);

    bool IsDone() const; ///< also when it has taken too long
    float progress() const { return sound->progress(); }

    std::shared_ptr<const Clip> clip() const; ///< nothing when there is no sound in it
    const std::string& error() const { return sound->error; }
    /// A chart without notes when nothing of the song can be played, or when it has no such road.
    Chart Read(bool hard = false) const;

private:
    const SongData* song;
    std::shared_ptr<const SongLoad> sound;
    double last;
};
