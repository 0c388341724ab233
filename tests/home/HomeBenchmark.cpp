/*
 * Measures three uses of the home screen with a table of 5,000 songs: opening it, scrolling its
 * list and typing into its search. Each benchmark prepares the table, drives the frames by hand
 * with a fixed step, and resets the loop at its end.
 */
#include "content/Languages.h"
#include "data/PlayerAccount.h"
#include "data/ReadTable.h"
#include "engine/Loop.h"
#include "engine/render/Screen.h"
#include "home/MainUIWnd.h"
#include "home/SearchWnd.h"

#include <benchmark/benchmark.h>
#include <fmt/format.h>

namespace {

constexpr float stepSeconds = 1 / 60.0f;

/// Prepares a table of 5,000 songs and a hidden window.
void PrepareManySongs() {
    Loop::Reset();
    Screen::Open({.size = {720, 1280}, .title = "", .isHidden = true});
    const auto shipped = TableParser::Parse<SongData>("songs").value();
    std::string text = "about\nSongId\tSortId\tName\tAuthor\tCoverIndex\tLevel\tUnlockType\tUnlockNum\tReward\t"
                       "Cover\tNote\tCardType\n";
    for (int id = 1; id <= 5000; ++id) {
        // Repeats the shipped rows as often as needed. The id goes into the name to keep the names
        // distinct, and the level rises from 1 to 51, since 1 + 5000 / 100 = 51.
        const auto& song = shipped[size_t(id) % shipped.size()];
        text +=
            fmt::format("{0}\t{0}\t{1} {0}\t{2}\t{0}\t{3}\t{4}\t{5}\t340\t{6}\t{7}\t{8}\n", id, song.Name, song.Author,
                        1 + id / 100, int(song.UnlockType), song.UnlockNum, song.Cover, song.Note, song.CardType);
    }
    // The text is captured by value, so the function does not depend on the local string after
    // this one returns.
    TableParser::PreferTextsFrom([text](std::string_view name) -> std::optional<std::string> {
        if (!name.starts_with("songs")) return {};
        return text;
    });
    Languages::Load();
    PlayerAccount::Init();
}

void OpeningHomeWith5000Songs(benchmark::State& state) {
    PrepareManySongs();
    for (auto _ : state) {
        MainUIWnd::Open();
        Loop::Step(stepSeconds);
        // Closing the window and the frame after it are kept out of the measured time.
        state.PauseTiming();
        MainUIWnd::Instance()->Close();
        Loop::Step(stepSeconds);
        state.ResumeTiming();
    }
    Loop::Reset();
}
BENCHMARK(OpeningHomeWith5000Songs)->Unit(benchmark::kMillisecond);

void ScrollingThrough5000Songs(benchmark::State& state) {
    PrepareManySongs();
    auto& list = *MainUIWnd::Open()->allSongs;
    Loop::Step(stepSeconds);
    for (auto _ : state) {
        // Moves on by 60 per frame and returns to the top near the end, so the list keeps moving
        // however many iterations run.
        list.scroll().offset = list.scroll().position() > 0.01f ? list.scroll().offset + 60 : 0;
        Loop::Step(stepSeconds);
    }
    state.counters["game_ms"] = Loop::LastCost().game * 1000;
    Loop::Reset();
}
BENCHMARK(ScrollingThrough5000Songs)->Unit(benchmark::kMillisecond);

void TypingIntoTheSearch(benchmark::State& state) {
    PrepareManySongs();
    auto search = SearchWnd::Open();
    Loop::Step(stepSeconds);
    // Neighbouring entries differ, also where the last is followed by the first, so each iteration
    // changes the query.
    const char* typed[] = {"l", "la", "lan", "lant", "lan", "la"};
    for (size_t i = 0; auto _ : state) {
        search->input->Set(typed[i++ % std::size(typed)]);
        Loop::Step(stepSeconds);
    }
    state.counters["game_ms"] = Loop::LastCost().game * 1000;
    Loop::Reset();
}
BENCHMARK(TypingIntoTheSearch)->Unit(benchmark::kMillisecond);

} // namespace
