#pragma once
#include "data/SongTable.h"

/// The player's own best run of each song: what the leaderboards of this game are made of.
///
///     for (auto& run : BestRuns::First(5)) …
namespace BestRuns {

struct Run {
    const SongData* song = nullptr;
    int score = 0;
    std::optional<Calendar::Moment> day{}; ///< nothing for one from before the days were kept
    int mode = SongData::Normal;
    bool hasFullCombo = false;
};

/// Keeps it if it is better.
void Report(const Run& run);
std::optional<Run> Of(const SongData& song);
/// When the best run on that road was; nothing when no day is known.
std::optional<Calendar::Moment> DayOf(const SongData& song, int mode);
/// The highest ones of these songs.
std::vector<Run> First(size_t count, const SongList& songs = SongTable::Instance().ListedAndFestival());

} // namespace BestRuns
