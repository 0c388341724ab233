/*
 * Measures two interface costs in a hidden window: opening a message box, and drawing a long list
 * while it scrolls. Both benchmarks start from a reset loop, advance it by hand in steps of 0.016
 * seconds, and reset it at the end so that nothing carries over to the next one.
 */
#include "engine/Loop.h"
#include "engine/object/Register.h"
#include "engine/object/Template.h"
#include "engine/render/Screen.h"
#include "ui/InfiniteScroll.h"
#include "ui/MessageBoxWnd.h"

#include <benchmark/benchmark.h>
#include <fmt/format.h>

namespace {

void OpenHiddenScreen() {
    Loop::Reset();
    Screen::Open({.size = {720, 1280}, .title = "", .isHidden = true});
    UIRoot::Instance();
}

/// Opens a message box that has been open before, and draws it once.
void OpeningAWindowAgain(benchmark::State& state) {
    OpenHiddenScreen();
    for (auto _ : state) {
        MessageBoxWnd::Show(UIRoot::Instance(), {.title = "Again", .content = "This box has been open before."});
        Loop::Step(0.016f);
        // Closing the box and the frame after it are not timed, so a round covers only showing the
        // box and one frame.
        state.PauseTiming();
        MessageBoxWnd::Instance()->Close();
        Loop::Step(0.016f);
        state.ResumeTiming();
    }
    Loop::Reset();
}
BENCHMARK(OpeningAWindowAgain)->Unit(benchmark::kMillisecond);

class SongRow final : public UIItemBase {
public:
    Ref<Text> title;
    FIELDS(title)
};

} // namespace

REGISTER(SongRow)

namespace {

/// Draws a frame of a list of 1,000 songs while it scrolls quickly.
void ScrollingALongList(benchmark::State& state) {
    OpenHiddenScreen();
    Templates::Put("SongRow", *Node::Parse(R"({ is: "SongRow", use: "SongCard" })", "benchmark"));
    auto& list = SceneObject::New("list", UIRoot::Instance().SafeLayer(UILayer::Main))->Add<InfiniteScroll>();
    // `i` is captured by value, so each row's callback keeps its own number after the loop has
    // moved on.
    for (int i = 0; i < 1000; ++i)
        list.Add<SongRow>([i](SongRow& row) { row.title->text = fmt::format("Song number {}", i); });
    // The first frame after filling the list runs before the timing starts.
    Loop::Step(0.016f);
    for (auto _ : state) {
        // Moves on by 60 per frame while the position is above 0.01, and otherwise jumps back to
        // offset 0, so the list keeps scrolling however many rounds are run.
        list.scroll().offset = list.scroll().position() > 0.01f ? list.scroll().offset + 60 : 0;
        Loop::Step(0.016f);
    }
    // Taken from the last frame alone, so it is a sample and not an average over the rounds.
    state.counters["game_ms"] = Loop::LastCost().game * 1000;
    Loop::Reset();
}
BENCHMARK(ScrollingALongList)->Unit(benchmark::kMillisecond);

} // namespace
