/*
 * Stores the best runs per song id in separate saved values: one set for the best run ever, a day
 * for each mode, and a score and day for the festival. SaveIfBest writes them, while Of and
 * BestInFestival put them together again and fall back on other saved data where a value is
 * absent. Top and OfFestival collect these runs and share one sort order.
 */
#include "content/BestRuns.h"

#include "content/Festival.h"
#include "data/SavedOf.h"
#include "data/SongRecord.h"

#include <algorithm>

namespace {

Stored<int>& Score(const SongData& song) { return Saved<int, "BestRunScore">[song.SongId]; }
Stored<SongData::Mode>& Mode(const SongData& song) { return Saved<SongData::Mode, "BestRunMode">[song.SongId]; }
Stored<bool>& FullCombo(const SongData& song) { return Saved<bool, "BestRunFullCombo">[song.SongId]; }
Stored<Calendar::Moment>& Day(const SongData& song) { return Saved<Calendar::Moment, "BestRunDay">[song.SongId]; }
/// Returns the day of the best run in this mode.
Stored<Calendar::Moment>& Day(const SongData& song, SongData::Mode mode) {
    return mode == SongData::Endless ? Saved<Calendar::Moment, "BestDayEndless">[song.SongId]
           : mode == SongData::Hard  ? Saved<Calendar::Moment, "BestDayHard">[song.SongId]
                                     : Saved<Calendar::Moment, "BestDay">[song.SongId];
}

/// Returns the song's best score in the last festival in which the player has played it.
Stored<int>& FestivalScore(const SongData& song) { return Saved<int, "FestivalRunScore">[song.SongId]; }
Stored<Calendar::Moment>& FestivalDay(const SongData& song) {
    return Saved<Calendar::Moment, "FestivalRunDay">[song.SongId];
}
bool IsInFestival(Calendar::Moment day) { return day >= Festival::Begin() && day <= Festival::End(); }

std::optional<BestRuns::Run> BestInFestival(const SongData& song) {
    // older versions only save the best run ever, and players may go back to them for a while
    if (const auto best = BestRuns::Of(song); best && best->day && IsInFestival(*best->day)) return best;
    // A score from an earlier festival is still stored, but its day lies outside the current one,
    // so it is ignored.
    const auto day = *FestivalDay(song);
    if (!IsInFestival(day)) return {};
    return BestRuns::Run{.song = &song, .score = FestivalScore(song), .day = day};
}

void SortByScore(std::vector<BestRuns::Run>& runs) {
    // Equal scores are ordered by the lower song id: with 900 points each, song 7 comes before
    // song 12 because -7 is greater than -12.
    std::ranges::sort(runs, std::greater(), [](auto& run) { return std::pair(run.score, -run.song->SongId); });
}

} // namespace

void BestRuns::SaveIfBest(const Run& run) {
    const SongData& song = *run.song;
    if (run.score > RecordOf(song).best(run.mode)) Day(song, run.mode) = Calendar::Now();
    // Must be read before the best run ever is saved below. Otherwise it could return this very
    // run, and the festival score would not be updated.
    const auto festivalBest = BestInFestival(song);
    if (IsInFestival(Calendar::Now()) && run.score > (festivalBest ? festivalBest->score : 0)) {
        FestivalScore(song) = run.score;
        FestivalDay(song) = Calendar::Now();
    }
    // An equal score keeps the earlier run with its mode and day.
    if (run.score <= Score(song)) return;
    Score(song) = run.score;
    Mode(song) = run.mode;
    FullCombo(song) = run.hasFullCombo;
    Day(song) = Calendar::Now();
}

std::optional<BestRuns::Run> BestRuns::Of(const SongData& song) {
    // If 500 is saved here but the song's record for Hard is 800, the result is 800 in Hard,
    // without a day or full combo.
    Run best{
        .song = &song, .score = Score(song), .day = *Day(song), .mode = Mode(song), .hasFullCombo = FullCombo(song)};
    // older versions only saved the best score in each mode
    for (const auto mode : {SongData::Normal, SongData::Hard, SongData::Endless})
        if (const int score = RecordOf(song).best(mode); score > best.score)
            best = {.song = &song, .score = score, .mode = mode};
    return best.score > 0 ? std::optional(best) : std::nullopt;
}

std::optional<Calendar::Moment> BestRuns::DayOf(const SongData& song, SongData::Mode mode) {
    // A default moment means that no day was saved for this mode.
    if (const auto day = *Day(song, mode); day != Calendar::Moment()) return day;
    const auto best = Of(song); // older versions only saved the day of the best run in any mode
    return best && best->mode == mode ? best->day : std::nullopt;
}

std::vector<BestRuns::Run> BestRuns::Top(size_t count, const SongList& songs) {
    std::vector<Run> runs;
    for (auto* song : songs)
        if (auto best = Of(*song)) runs.push_back(*best);
    SortByScore(runs);
    // The minimum keeps resize from adding empty runs, whose song would be null, when fewer than
    // count songs have a score.
    runs.resize(std::min(runs.size(), count));
    return runs;
}

std::vector<BestRuns::Run> BestRuns::OfFestival() {
    std::vector<Run> runs;
    for (auto* song : SongTable::Instance().ListedAndEventSongs())
        if (const auto best = BestInFestival(*song)) runs.push_back(*best);
    SortByScore(runs);
    return runs;
}
