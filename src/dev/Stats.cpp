/*
 * Collects timings, drawing costs and allocation counts during a run and prints a summary of them.
 * MeasureFrame has to be called once per frame, on the thread that runs the game, because
 * allocations are counted per thread. Moments that are recorded once, such as the first frame,
 * stay 0 until they are reached, and that 0 also marks them as still open. Print leaves the
 * samples as they are.
 */
#include "dev/Stats.h"

#include "core/Startup.h"
#include "engine/Loop.h"
#include "engine/render/DrawList.h"
#include "play/LevelScene.h"
#include "side/LanternRange.h"

#include <fmt/format.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdlib>
#include <fstream>
#include <new>

namespace {

// Allocations on other threads, such as those of jobs, don't add to the game thread's number.
thread_local long allocated = 0;

double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

double Percentile(std::vector<double> values, double fraction) {
    if (values.empty()) return 0;
    auto place = values.begin() + ptrdiff_t(fraction * double(values.size() - 1));
    std::ranges::nth_element(values, place);
    return *place;
}

// Reads the peak resident memory, which Linux reports in kB, so 204800 becomes 200. Returns 0 if
// the file or the entry doesn't exist.
double PeakMegabytes() {
    std::ifstream file("/proc/self/status");
    for (std::string word; file >> word;)
        if (word == "VmHWM:" && file >> word) return std::atof(word.c_str()) / 1024;
    return 0;
}

/// Returns the seconds between the song's clock and its music, or nullopt while no song plays.
std::optional<double> ClockError() {
    const auto song = Performance::Instance();
    return song && song->IsPlaying() ? std::optional(song->clockError()) : std::nullopt;
}

} // namespace

// Sanitizers have their own versions of these operators.
#if !__has_feature(address_sanitizer)
void* operator new(size_t size) {
    ++allocated;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }
#endif

Stats::Stats() : startTime(Now()) {
    // Room for 100000 frames, so that until then recording a sample doesn't itself allocate and
    // disturb the count.
    for (auto* values : {&gameMs, &frameSeconds, &clockErrorMs}) values->reserve(100000);
}

void Stats::MeasureFrame() {
    const double now = Now();
    if (firstFrameSeconds == 0) {
        firstFrameSeconds = now - startTime;
        // Discards the drawing costs gathered so far, so the maxima start with the second frame.
        DrawCost::Take();
    } else {
        gameMs.push_back(Loop::LastCost().game * 1000);
        frameSeconds.push_back(now - lastFrameTime);
        const DrawCost cost = DrawCost::Take();
        maxDrawCalls = std::max(maxDrawCalls, cost.calls);
        maxTriangles = std::max(maxTriangles, cost.triangles);
    }
    if (readySeconds == 0 && Startup::isReady) readySeconds = now - startTime;
    // The level scene has appeared since the previous measurement, so loading is counted from that
    // earlier moment.
    if (levelLoadStart == 0 && LevelScene::Instance()) levelLoadStart = lastFrameTime;
    if (levelLoadSeconds == 0 && levelLoadStart > 0 && GameScene::Instance()) levelLoadSeconds = now - levelLoadStart;
    if (const auto error = ClockError()) {
        clockErrorMs.push_back(std::abs(*error) * 1000);
        static long before = 0;
        // Leaves out the first 60 frames with a playing song. Print subtracts the same 60, so 160
        // such frames are averaged over 100.
        if (clockErrorMs.size() > 60) allocations += allocated - before;
        before = allocated;
    }
    lastFrameTime = now;
}

void Stats::Print() const {
    const auto print = [](const char* name, double value) { fmt::print("{}: {:.4g}\n", name, value); };
    print("frames", double(gameMs.size()));
    print("frame_ms_median", Percentile(gameMs, 0.5));
    print("frame_ms_p99", Percentile(gameMs, 0.99));
    print("frame_ms_worst", Percentile(gameMs, 1));
    print("drawn_fps", frameSeconds.empty() ? 0 : 1 / Percentile(frameSeconds, 0.5));
    print("draw_calls", maxDrawCalls);
    print("triangles", maxTriangles);
    print("allocations_per_frame",
          clockErrorMs.size() > 60 ? double(allocations) / double(clockErrorMs.size() - 60) : 0);
    print("memory_mb", PeakMegabytes());
    print("first_picture_s", firstFrameSeconds);
    print("ready_s", readySeconds);
    if (levelLoadSeconds > 0) print("level_load_s", levelLoadSeconds);
    if (!clockErrorMs.empty()) {
        print("clock_ms_median", Percentile(clockErrorMs, 0.5));
        print("clock_ms_worst", Percentile(clockErrorMs, 1));
    }
    const auto level = GameScene::Instance();
    const auto range = LanternRange::Instance();
    if (!level && !range) return;
    // The level comes first if both exist; after the return above, range is set whenever level
    // isn't.
    const RunScore& score = level ? level->run.score : range->run.score;
    print("perfect", score.perfectCount + score.perfectPlusCount);
    print("good", score.goodCount);
    if (level) {
        print("finished", level->run.state == LevelRun::State::Finished);
        print("missed", level->misses);
        print("stars", score.stars);
    } else {
        print("lives", score.lives);
    }
    print("score", score.total);
}
