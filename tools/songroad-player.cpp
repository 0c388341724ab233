// songroad-player [SONG…]: simulates players and prints how often they fall in each song, in the order of the song
// list. If you pass songs, such as 1015 or tail-lights, it prints only those, and also where the players fall.
//
// new, casual, practised   falls per run on the normal and the hard road
// begin                    falls of new players in the first ten seconds
#include "data/SongTable.h"
#include "engine/store/Files.h"
#include "level/Person.h"
#include "level/Simulation.h"

#include <fmt/format.h>

#include <future>
#include <map>

namespace {

constexpr int runs = 200;
constexpr std::pair<const char*, const Skill*> people[] = {
    {"new", &Person::New}, {"casual", &Person::Casual}, {"practised", &Person::Practised}};

struct Falls {
    float all = 0, begin = 0; ///< falls per run, and how many of them are in the first ten seconds
    std::map<int, int> at;    ///< falls at each row of the chart
};

Falls Play(const std::vector<ChartNote>& notes, int lives, const Skill& skill, SongData::Mode mode) {
    Falls falls;
    for (unsigned day = 0; day < runs; ++day)
        for (const int row : Simulation::Simulate(notes, lives, Person(skill, day), mode).falls) {
            ++falls.at[row];
            falls.all += 1.0f / runs;
            falls.begin += notes[size_t(row - 1)].StartTime < 10 ? 1.0f / runs : 0;
        }
    return falls;
}

/// Returns the places with the most falls.
std::string Worst(const std::vector<ChartNote>& notes, const Falls& falls) {
    std::multimap<int, int, std::greater<>> worst;
    for (const auto& [row, count] : falls.at) worst.emplace(count, row);
    std::string text;
    for (int listed = 0; const auto& [count, row] : worst) {
        if (++listed > 8) break;
        text += fmt::format("  {:.1f} s #{} {:.2f}", notes[size_t(row - 1)].StartTime, row, float(count) / runs);
    }
    return text;
}

std::string Line(const SongData& song, bool listsPlaces) {
    std::string line = fmt::format("{:2} {:1}  {:22}", song.SortId, song.Level, song.Name), places;
    for (const auto mode : {SongData::Normal, SongData::Hard}) {
        const std::string file = "charts/" + song.Note + (mode == SongData::Hard ? "-hard.txt" : ".txt");
        const auto notes = ReadChart(Files::Read(Files::Assets(file)).value_or("")).notes;
        for (const auto& [name, skill] : people) {
            const auto falls = Play(notes, song.HP, *skill, mode);
            line += fmt::format(" {:6.2f}", falls.all);
            if (mode == SongData::Normal && skill == &Person::New) line += fmt::format(" {:6.2f}", falls.begin);
            if (listsPlaces)
                places +=
                    fmt::format("\n      {}{:10}{}", mode == SongData::Hard ? "hard, " : "", name, Worst(notes, falls));
        }
        line += "  ";
    }
    return line + places;
}

} // namespace

int main(int count, char** words) {
    const std::vector<std::string> names(words + 1, words + count);
    std::vector<std::future<std::string>> lines;
    for (const auto* song : SongTable::Instance().ListedAndEventSongs())
        if (names.empty() || std::ranges::find(names, song->Note) != names.end() ||
            std::ranges::find(names, std::to_string(song->SongId)) != names.end())
            lines.push_back(std::async(std::launch::async, Line, *song, !names.empty()));
    if (lines.empty()) {
        fmt::print(stderr, "No song has this ID or chart name. See assets/tables/songs.txt.\n");
        return 1;
    }
    fmt::print("      {:22} {:>6} {:>6} {:>6} {:>6}   {:>6} {:>6} {:>6}\n", "", "new", "begin", "casual", "pract.",
               "new", "casual", "pract.");
    for (auto& line : lines) fmt::print("{}\n", line.get());
    return 0;
}
