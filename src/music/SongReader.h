#pragma once
#include "data/ChartNote.h"
#include "data/SongTable.h"
#include "engine/sound/Recordings.h"
#include "engine/time/Routine.h"

/// Reads a song that is about to be played: its recording and its charts. What is still on the content server comes
/// first.
///
///     SongReader reader(song);
///     co_await Until([&reader] { return reader.IsDone(); });
///     notes = reader.Read().notes;
class SongReader {
public:
    explicit SongReader(SongData& song);

    bool IsDone(); ///< also when it has taken too long
    bool IsComing() const { return bool(coming); }
    bool isCutOff() const; ///< from the server that has the song
    float progress() const;

    std::shared_ptr<const Clip> clip() const; ///< nothing when there is no sound in it
    std::string error() const { return sound ? sound->error : ""; }
    /// A chart without notes when nothing of the song can be played, or when it has no such road.
    Chart Read(bool hard = false) const;

private:
    SongData* song;
    Ref<Running> coming;
    bool hadToCome;
    std::shared_ptr<const SongLoad> sound;
    double last = 0;
};
