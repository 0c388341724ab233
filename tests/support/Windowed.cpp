/*
 * Gives window tests a loop, a screen that draws nothing and the UI root, but no game. Tests
 * register templates with `Put`, send input in canvas units with `Feed` or `Tap`, and let frames
 * pass with `Wait`.
 */
#include "support/Windowed.h"

#include "engine/Loop.h"
#include "engine/base/Log.h"
#include "engine/object/Template.h"
#include "engine/render/Screen.h"

Windowed::Windowed() {
    Loop::Reset();
    Screen::Open({.size = {540, 960}, .draws = false});
    Log::Listen([this](Log::Level level, std::string_view line) {
        if (level != Log::Level::Info) log += std::string(line) + "\n";
    });
    UIRoot::Instance();
}

Windowed::~Windowed() {
    // Stops listening before the reset, so messages from shutting down don't reach `log`.
    Log::Listen(nullptr);
    Loop::Reset();
}

void Windowed::Put(std::string_view templateName, std::string_view text) {
    Templates::Put(templateName, *Node::Parse(text, "test.json"));
}

void Windowed::Wait(float seconds) {
    for (int frame = 0; frame < int(seconds * 60); ++frame) Loop::Step(1 / 60.0f);
}

void Windowed::Feed(InputEvent::Kind kind, vec2 units) {
    Input::Feed({.kind = kind, .position = Canvas::ToPixels(units)});
}

// No frame passes here, unlike in `Play::Tap`, so tests call `Wait` themselves.
void Windowed::Tap(const Control& control) {
    const vec2 middle = control.rect().inCanvas().middle();
    Feed(InputEvent::Press, middle);
    Feed(InputEvent::Release, middle);
}
