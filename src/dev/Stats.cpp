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

thread_local long allocated = 0;

double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

double At(std::vector<double> values, double share) {
    if (values.empty()) return 0;
    auto place = values.begin() + ptrdiff_t(share * double(values.size() - 1));
    std::ranges::nth_element(values, place);
    return *place;
}

double Megabytes() {
    std::ifstream file("/proc/self/status");
    for (std::string word; file >> word;)
        if (word == "VmHWM:" && file >> word) return std::atof(word.c_str()) / 1024;
    return 0;
}

/// Returns the seconds between clock and music, or nullopt while no song plays.
std::optional<double> Apart() {
    const auto song = Performance::Instance();
    return song && song->IsPlaying() ? std::optional(song->clockError()) : std::nullopt;
}

} // namespace

// The sanitizers bring their own.
#if !__has_feature(address_sanitizer)
void* operator new(size_t size) {
    ++allocated;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }
#endif

Stats::Stats() : started(Now()) {
    for (auto* values : {&game, &shown, &apart}) values->reserve(100000);
}

void Stats::Frame() {
    const double now = Now();
    if (firstPicture == 0) {
        firstPicture = now - started;
        DrawCost::Take();
    } else {
        game.push_back(Loop::LastCost().game * 1000);
        shown.push_back(now - last);
        const DrawCost cost = DrawCost::Take();
        calls = std::max(calls, cost.calls);
        triangles = std::max(triangles, cost.triangles);
    }
    if (ready == 0 && Startup::Ready) ready = now - started;
    if (loadBegun == 0 && LevelScene::Instance()) loadBegun = last;
    if (levelLoad == 0 && loadBegun > 0 && GameScene::Instance()) levelLoad = now - loadBegun;
    if (const auto distance = Apart()) {
        apart.push_back(std::abs(*distance) * 1000);
        static long before = 0;
        if (apart.size() > 60) allocations += allocated - before;
        before = allocated;
    }
    last = now;
}

void Stats::Print() const {
    const auto print = [](const char* name, double value) { fmt::print("{}: {:.4g}\n", name, value); };
    print("frames", double(game.size()));
    print("frame_ms_median", At(game, 0.5));
    print("frame_ms_p99", At(game, 0.99));
    print("frame_ms_worst", At(game, 1));
    print("drawn_fps", shown.empty() ? 0 : 1 / At(shown, 0.5));
    print("draw_calls", calls);
    print("triangles", triangles);
    print("allocations_per_frame", apart.size() > 60 ? double(allocations) / double(apart.size() - 60) : 0);
    print("memory_mb", Megabytes());
    print("first_picture_s", firstPicture);
    print("ready_s", ready);
    if (levelLoad > 0) print("level_load_s", levelLoad);
    if (!apart.empty()) {
        print("clock_ms_median", At(apart, 0.5));
        print("clock_ms_worst", At(apart, 1));
    }
    const auto level = GameScene::Instance();
    const auto range = LanternRange::Instance();
    if (!level && !range) return;
    const RunScore& score = level ? level->run.score : range->run.score;
    print("perfect", score.perfectCount + score.perfectPlusCount);
    print("good", score.goodCount);
    if (level) {
        print("finished", level->run.state == LevelRun::State::Finished);
        print("missed", level->misses);
    } else {
        print("lives", score.lives);
    }
    print("score", score.total);
}
