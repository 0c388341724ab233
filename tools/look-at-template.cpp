// Shows a template of the interface while it is being written: what changes in its file changes in the window.
//
//   build/play/look-at-template Gallery                                  in a window
//   build/play/look-at-template Gallery --size 720x1600 --shot a.png     a picture
//   build/play/look-at-template Gallery --frames 600                     what it costs
#include "engine/Loop.h"
#include "engine/Program.h"
#include "engine/base/Numbers.h"
#include "engine/object/Template.h"
#include "engine/render/DrawList.h"
#include "engine/render/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Workshop.h"

#include <cstdio>

int main(int count, char** words) {
    const std::vector<std::string> given(words + 1, words + count);
    // Gives the word that follows `name`, or an empty string if `name` is missing or is the last
    // word.
    auto after = [&](std::string_view name) {
        auto found = std::ranges::find(given, name);
        return found == given.end() || found + 1 == given.end() ? std::string() : *(found + 1);
    };
    const std::string name = given.empty() ? "Gallery" : given[0], shot = after("--shot"), size = after("--size");
    const int frames = Numbers::Read<int>(after("--frames")).value_or(0);
    ivec2 pixels(720, 1280);
    // "720x1600" is cut at the x. A half that is not a number falls back to its own default, and
    // without an x the size stays 720 by 1280.
    if (size_t cross = size.find('x'); cross != size.npos)
        pixels = {Numbers::Read<int>(size.substr(0, cross)).value_or(720),
                  Numbers::Read<int>(size.substr(cross + 1)).value_or(1280)};
    Ref<SceneObject> canvas, shown;
    // Runs once at the start and again after each save. The canvas is kept, while the old instance
    // is destroyed before the new one takes its place.
    auto show = [&] {
        if (!canvas) canvas = SceneObject::New("canvas");
        canvas->GetOrAdd<Canvas>();
        shown->Destroy();
        shown = Instantiate(name, canvas);
    };
    if (shot.empty() && frames == 0) {
        Program::Run({.title = name, .size = pixels}, [&] {
            show();
            // `show` refers to local variables of main, which stay alive because Program::Run
            // returns only at the end.
            Workshop::OnSaved().Add(show);
        });
        return 0;
    }

    if (!Screen::Open({.size = pixels, .hidden = true})) return 1;
    show();
    if (!shot.empty()) {
        // Lets one second of game time pass before the picture is taken.
        for (int i = 0; i < 60; ++i) Loop::Step(1 / 60.0f, false);
        Screen::Shot(pixels, [] { Loop::OnDraw()(); }).Save(shot);
    }
    double game = 0, drawing = 0;
    for (int i = 0; i < frames; ++i) {
        Loop::Step(1 / 60.0f);
        Screen::Show();
        // Each frame adds its share, so the sums are already means in milliseconds.
        game += Loop::LastCost().game * 1000 / frames;
        drawing += Loop::LastCost().drawing * 1000 / frames;
    }
    const auto [calls, triangles] = DrawCost::Take();
    // Without frames there is nothing to divide by.
    if (frames > 0)
        std::printf("game: %.3f ms\ndrawing: %.3f ms\ncalls: %d\ntriangles: %d\n", game, drawing, calls / frames,
                    triangles / frames);
    Loop::Reset();
}
