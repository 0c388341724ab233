// songroad-chart FILE… --out DIR: makes a chart for each sound file, and a row for the table of songs (in songs.tsv).
// Prints the length, tempo and notes of each song, calmest first.
#include "engine/base/Job.h"
#include "engine/sound/Clip.h"
#include "engine/store/Files.h"
#include "music/NoteFileWriter.h"
#include "music/SongRowMaker.h"

#include <fmt/format.h>

#include <filesystem>

namespace {

// Each file is imported, gets its chart and then its row, while its printed line waits in a sorted
// map until the last file is done. A file that fails is reported and skipped, so the table lists
// just the songs whose charts were written.
constexpr const char* classes[] = {"calm", "drive", "rush"};

std::string Line(const DIYSong& song, const MadeSongRow& record) {
    const auto& beats = song.analysis.beatTracker;
    // Cuts the fraction off: 125.9 seconds is shown as 2:05.
    const int seconds = int(song.clip->seconds);
    return fmt::format("{:2}:{:02} {:6.1f} bpm {:5} beats {:5} notes {:4} per minute, {:5}  {}", seconds / 60,
                       seconds % 60, beats.Tempo(), beats.beats().size(), song.notes.size(), record.notesPerMinute,
                       classes[record.song.CardType], song.name);
}

} // namespace

int main(int count, char** words) {
    std::vector<std::filesystem::path> files;
    std::filesystem::path folder;
    // If --out is the last word, it sets no folder, and the check below ends the run unless an
    // earlier --out did.
    for (int i = 1; i < count; ++i) {
        if (words[i] != std::string_view("--out"))
            files.emplace_back(words[i]);
        else if (++i < count)
            folder = words[i];
    }
    if (files.empty() || folder.empty()) {
        fmt::print(stderr, "songroad-chart FILE… --out DIR\n");
        return 2;
    }

    std::vector<MadeSongRow> records;
    std::multimap<int, std::string> lines; // sorted by notes per minute
    for (const auto& file : files) {
        JobStatus status;
        const auto song = DIYSongImporter::Import(file, status);
        if (!song.problem.empty() || !NoteFileWriter::Write(song.name, song.notes, folder)) {
            fmt::print(stderr, "{}: {}\n", file.string(),
                       song.problem.empty() ? "the chart can't be written" : song.details);
            continue;
        }
        // The size is read before the row is added, so numbers start at 0 and skipped files leave
        // no gaps. The next emplace_back may move the rows, so use this reference only within this
        // pass.
        const auto& record = records.emplace_back(SongRowMaker::MakeSongRow(song, int(records.size())));
        lines.emplace(record.notesPerMinute, Line(song, record));
    }
    for (const auto& [density, line] : lines) fmt::print("{}\n", line);
    if (!records.empty() && !Files::Write(folder / "songs.tsv", SongRowMaker::Table(records))) return 1;
    // One skipped file is enough to return 1, though the other songs are in the table.
    return records.size() == files.size() ? 0 : 1;
}
