/*
 * Measures how long the song catalogue takes to load when nothing is cached. The table text, the
 * unlocks and the records are prepared before the timed loop, which then builds a new table in
 * each round.
 */
#include "data/ReadTable.h"
#include "data/SavedOf.h"
#include "data/SongTable.h"

#include <benchmark/benchmark.h>
#include <fmt/format.h>

/// Reads a table of 5,000 songs (half of them are unlocked) and 100 of the player's own songs.
static void ReadingTheCatalogue(benchmark::State& state) {
    // Must run before the generated text takes over, since the sample rows come from the game's
    // own table. It needs at least one row, because its size is the divisor below.
    auto shipped = TableParser::Parse<SongData>("songs");
    std::string text =
        "about\nSongId\tSortId\tName\tAuthor\tCoverIndex\tCardType\tLevel\tUnlockType\tUnlockNum\tReward\t"
        "Cover\tNote\tTryStart\tTryEnd\tBPM\tFirstBPM\tHP\tSceneBg\tSnowflake\n";
    for (int id = 1; id <= 5000; ++id) {
        auto& song = (*shipped)[size_t(id) % shipped->size()];
        text += fmt::format("{0}\t{0}\t{1} {0}\t{2}\t{0}\t1\t{3}\t1\t900\t340\t{4}\t{5}\t57.6\t76.8\t100\t1.2\t3\tbay"
                            "\t3_5\n",
                            id, song.Name, song.Author, id % 40, song.Cover, song.Note);
        if (id % 2) Saved<bool, "SongIsUnLock">[id] = true;
    }
    std::vector<std::string> own;
    for (int i = 0; i < 100; ++i) {
        DIYSongRecord record;
        record.songName = fmt::format("Own song {}", i);
        record.songId = DIYSongRecord::IdOf(record.songName);
        record.Save();
        own.push_back(record.songName + ".txt");
    }
    TableParser::PreferTextsFrom([&](std::string_view) { return text; });

    int start = 0;
    for (auto _ : state) {
        Store::Set("start", ++start); // makes all cached values stale
        SongTable songs;
        songs.Reload();
        // Keeps the compiler from dropping a load whose result isn't used.
        for (auto& note : own) benchmark::DoNotOptimize(songs.LoadOwnSong(note));
        // The player's own songs don't count here, so the number stays at 5,000.
        if (songs.Count() != 5000) state.SkipWithError("songs are missing");
    }
    Globals::Reset();
}
BENCHMARK(ReadingTheCatalogue)->Unit(benchmark::kMillisecond);
