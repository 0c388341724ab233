// songroad-chart FILE… --out DIR: makes charts of sound files and tells what it heard, the calmest song first.
#include "engine/base/Job.h"
#include "engine/sound/Clip.h"
#include "music/DIYSongImporter.h"
#include "music/NoteFileWriter.h"

#include <filesystem>

namespace {

const char* Class(int notesPerMinute) {
    return notesPerMinute > 135 ? "hard" : notesPerMinute < 115 ? "easy" : "medium";
}

} // namespace

int main(int count, char** words) {
    std::vector<std::filesystem::path> files;
    std::filesystem::path folder;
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

    std::multimap<int, std::string> lines; // by notes a minute
    for (const auto& file : files) {
        JobSide side;
        const auto song = DIYSongImporter::Import(file, side);
        if (!song.problem.empty() || !NoteFileWriter::Write(song.name, song.notes, folder)) {
            fmt::print(stderr, "{}: {}\n", file.string(), song.details);
            continue;
        }
        const auto& beats = song.analysis.beatTracker;
        const int seconds = int(song.clip->seconds);
        const int density = int(double(song.notes.size()) / song.clip->seconds * 60);
        lines.emplace(density, fmt::format("{:2}:{:02} {:6.1f} bpm {:5} beats {:5} notes {:4} a minute, {:6}  {}",
                                           seconds / 60, seconds % 60, beats.Tempo(), beats.beats().size(),
                                           song.notes.size(), density, Class(density), song.name));
    }
    for (const auto& [density, line] : lines) fmt::print("{}\n", line);
    return lines.size() == files.size() ? 0 : 1;
}
