/*
 * Measures how long the import of a generated song takes; the song is made and written before the
 * timed loop, so that only the import counts.
 */
#include "engine/base/Job.h"
#include "engine/sound/Clip.h"
#include "engine/store/Files.h"
#include "music/DIYSongImporter.h"
#include "music/Rhythm.h"

#include <benchmark/benchmark.h>

namespace {

/// Imports a four-minute song. This should take 2 s at most.
void FourMinuteSong(benchmark::State& state) {
    constexpr double seconds = 240;
    Rhythm rhythm(seconds);
    // Four plucks a second make 960 in all, with pitches that go from 220 to 460 in seven steps
    // and then start again.
    for (double time = 0; time < seconds; time += 0.25) rhythm.Pluck(time, 220 + float(int(time * 4) % 7) * 40, 0.3f);
    const auto folder = std::filesystem::temp_directory_path() / "songroad-benchmark";
    Files::Write(folder / "song.wav", rhythm.Wave(2));
    for (auto _ : state) {
        JobStatus status;
        const auto song = DIYSongImporter::Import(folder / "song.wav", status);
        state.counters["notes"] = double(song.notes.size());
    }
    Files::Remove(folder);
}
BENCHMARK(FourMinuteSong)->Unit(benchmark::kMillisecond);

} // namespace
