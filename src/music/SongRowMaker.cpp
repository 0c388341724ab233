/*
 * Turns songs made from sound files into tab-separated rows for the table of songs. MakeSongRow
 * fills in the fields of one song from its name, notes and tempo, and Table later sorts such rows
 * and writes them under the columns of the existing table. Ids and sort positions build on what
 * the table holds at that moment, so the songs of a batch need different places and a table that
 * doesn't change in between.
 */
#include "music/SongRowMaker.h"

#include "engine/base/Letters.h"
#include "engine/base/Numbers.h"
#include "engine/sound/Clip.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <cmath>

namespace {

constexpr int firstId = 6000, lastId = 8999; // ids for songs made in batches

/// Turns "eleven_umbrellas" into "Eleven Umbrellas".
std::string TitleCase(std::string_view words) {
    std::string text;
    bool isFirstLetter = true;
    for (const char32_t letter : Letters::Characters(words)) {
        const std::string one = letter == U'_' ? " " : Letters::Text({&letter, 1});
        text += isFirstLetter ? Letters::Upper(one) : one;
        isFirstLetter = one == " ";
    }
    return std::string(Numbers::Trim(text));
}

/// Returns 0 for calm songs, 1 for lively ones, 2 for fast ones.
int DensityClass(int notesPerMinute) { return notesPerMinute > 135 ? 2 : notesPerMinute < 115 ? 0 : 1; }

// Goes through all fields to find the one named like the column. If none matches, the cell stays
// empty but still takes its place in the row.
std::string Cell(const SongData& song, std::string_view column) {
    std::string cell;
    song.EachField([&]<class Value>(std::string_view name, const Value& value) {
        if (name != column) return;
        if constexpr (std::is_same_v<Value, std::string>)
            cell = value;
        else if constexpr (std::is_enum_v<Value>)
            cell = Numbers::Text(int(value));
        else
            cell = Numbers::Text(value);
    });
    return cell;
}

} // namespace

MadeSongRow SongRowMaker::MakeSongRow(const DIYSong& made, int place) {
    // For example, 240 notes in 120 seconds give 120 per minute, which is density class 1.
    const int density = int(double(made.notes.size()) / made.clip->seconds * 60);
    auto& table = SongTable::Instance();
    const auto before = table.All([](const SongData& song) { return song.SongId >= firstId && song.SongId <= lastId; });
    const size_t dash = made.name.find(" - ");
    const bool hasAuthor = dash != std::string::npos;

    SongData song;
    // With 12 songs in the range, place 0 gets 6012 and place 1 gets 6013. This relies on the used
    // ids following each other from 6000 without gaps.
    song.SongId = firstId + int(before.size()) + place;
    song.SortId = table.Count() + 1 + place;
    // Only the first dash separates, so "a - b - c" has the author "A" and the name "B - C".
    song.Name = TitleCase(hasAuthor ? made.name.substr(dash + 3) : made.name);
    song.Author = TitleCase(hasAuthor ? made.name.substr(0, dash) : "");
    song.Cover = "own";
    song.CardType = DensityClass(density);
    song.Level = 1;
    song.UnlockType = SongUnlockType::Always;
    song.Note = made.name;
    song.TryStart = 5;
    song.TryEnd = 25;
    song.BPM = std::round(made.analysis.beatTracker.Tempo());
    // From milliseconds to seconds. There must be at least one note.
    song.FirstBPM = float(made.notes.front().StartTime) / 1000;
    song.HP = 3;
    song.EventUnlockNum = -1;
    song.SelfPlayAudio = 1;
    return {.song = std::move(song), .notesPerMinute = density};
}

std::string SongRowMaker::Table(std::vector<MadeSongRow> rows) {
    std::ranges::sort(rows, {}, &MadeSongRow::notesPerMinute);
    const auto songs = TableParser::ParseTable("songs");
    if (!songs) return {};
    const auto& columns = songs->rows.front();
    std::string text = fmt::format("Songs made from files\n{}\n", fmt::join(columns, "\t"));
    for (const auto& row : rows) {
        std::vector<std::string> cells;
        for (const auto& column : columns) cells.push_back(Cell(row.song, column));
        text += fmt::format("{}\n", fmt::join(cells, "\t"));
    }
    return text;
}
