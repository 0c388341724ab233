#pragma once
#include "data/SongTable.h"

/// Remembers the player's best run of each song. The leaderboards show these runs.
///
///     for (auto& run : BestRuns::Top(5)) …
namespace BestRuns {

struct Run {
    const SongData* song = nullptr;
    int score = 0;
    std::optional<Calendar::Moment> day{}; ///< nullopt for runs from versions that didn't save the day
    SongData::Mode mode = SongData::Normal;
    bool hasFullCombo = false;
};

/// Saves the run if it is the song's best ever or in this festival, and the day if it is the best in its mode. Call
/// this before you change the song's `SongRecord::best`.
void SaveIfBest(const Run& run);
std::optional<Run> Of(const SongData& song);
/// Returns when the best run in this mode was, or nullopt if the day is unknown.
std::optional<Calendar::Moment> DayOf(const SongData& song, SongData::Mode mode);
/// Returns the runs with the highest scores, best first.
std::vector<Run> Top(size_t count, const SongList& songs = SongTable::Instance().ListedAndEventSongs());

/// Returns the best run of each song between `Festival::Begin` and `Festival::End`, highest score first.
std::vector<Run> OfFestival();

} // namespace BestRuns
