/*
 * Measures the layout of a line of text in three scripts, and the drawing of a gallery of widgets.
 */
#include "engine/Loop.h"
#include "engine/object/Template.h"
#include "engine/render/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/TextLayout.h"

#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

static void ShapingALine(benchmark::State& state, const char* text) {
    const TextStyle style("body");
    // Keeps the compiler from dropping a layout that nobody reads.
    for (auto _ : state) benchmark::DoNotOptimize(TextLayout(text, style, {.width = 600, .ifLong = TextLayout::Wrap}));
}
BENCHMARK_CAPTURE(ShapingALine, Latin, "The ninth lighthouse stands at the end of a very long road")
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(ShapingALine, Arabic, "أنهِ الأغاني بنجمتين أو أكثر لتجمع ندف الثلج وتستبدلها بالهدايا")
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(ShapingALine, Chinese, "以两星以上完成歌曲收集雪花，换取礼物。")->Unit(benchmark::kMicrosecond);

/// Draws all widgets at once. Budget: 16 ms.
static void DrawingTheGallery(benchmark::State& state) {
    Screen::Open({.size = {720, 1280}, .isHidden = true});
    auto canvas = SceneObject::New("canvas");
    canvas->Add<Canvas>();
    Instantiate("Gallery", canvas);
    // Runs one frame before the measurement, so that first-time work isn't counted.
    Loop::Step(0.02f);
    for (auto _ : state) {
        Loop::Step(0.016f);
        Screen::Show();
        // Waits until the graphics commands are finished; otherwise mostly their submission would
        // be timed.
        glFinish();
    }
    Loop::Reset();
}
// Waiting uses little processor time, so the clock on the wall is what counts.
BENCHMARK(DrawingTheGallery)->Unit(benchmark::kMillisecond)->UseRealTime();
