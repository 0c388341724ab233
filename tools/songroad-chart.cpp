// songroad-chart FILE… --out DIR: makes charts of sound files and tells what it heard, the calmest song first.
#include "engine/base/Job.h"
#include "music/DIYSongImporter.h"

#include <filesystem>

namespace {

/// How dense a chart is, with the class that the song table gives it.
struct Density {
    int notesPerMinute;

    const char* Class() const { return notesPerMinute > 135 ? "hard" : notesPerMinute < 115 ? "easy" : "medium"; }
};

struct Line {
    Density density;
    std::string text;
};

Line Describe(const DIYSong& song) {
    const auto& beats = song.analysis.beatTracker;
    const double seconds = song.clip->seconds;
    const Density density{int(double(song.notes.size()) / seconds * 60)};
    return {density, fmt::format("{:>2}:{:02} {:6.1f} bpm {:5} beats {:5} notes {:4} a minute, {:6}  {}",
                                 int(seconds) / 60, int(seconds) % 60, beats.Tempo(), beats.beats().size(),
                                 song.notes.size(), density.notesPerMinute, density.Class(), song.name)};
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

    std::vector<Line> lines;
    for (const auto& file : files) {
        JobSide side;
        const auto song = DIYSongImporter::Import(file, side, folder);
        if (song.problem.empty())
            lines.push_back(Describe(song));
        else
            fmt::print(stderr, "{}: {}\n", file.string(), song.details);
    }
    std::ranges::stable_sort(lines, {}, [](const Line& line) { return line.density.notesPerMinute; });
    for (const auto& line : lines) fmt::print("{}\n", line.text);
    return lines.size() == files.size() ? 0 : 1;
}
