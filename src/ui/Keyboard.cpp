#include "ui/Keyboard.h"

#include "engine/base/Global.h"
#include "engine/input/Input.h"
#include "engine/time/TimeGate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Touch.h"
#include "ui/WindowBase.h"

#include <SDL_keycode.h>

namespace {

constexpr double seenAfter = 0.3; ///< who presses twice means what was there at first
Global<TimeGate> gate;
Global<Ref<Control>> last;

bool IsPressed(auto... keys) { return (Input::Pressed(keys) || ...); }

/// It looks like the one of which a page has one.
bool LeadsOn(const Button& button) {
    const Fill primary = ButtonKind("primary").fill;
    return button.usable && button.fill.top == primary.top && button.fill.bottom == primary.bottom;
}

/// The button of a window, or else the area on which a mere press begins the run.
Ref<Control> WayOn(const Window& window, bool alsoButtons) {
    const auto isInReach = [&](const Control& one) {
        const auto hit = Canvas::Hit(one.rect().inCanvas().middle());
        return hit && hit->Above<Window>() == &window;
    };
    if (alsoButtons)
        for (auto& button : window.object().AllBelow<Button>())
            if (LeadsOn(*button) && isInReach(*button)) return button;
    for (auto& area : window.object().AllBelow<Touch>())
        if (area->onPress && isInReach(*area)) return area;
    return {};
}

/// As if a finger touched its middle, and whatever lies there.
void Tap(const Control& control) {
    constexpr int finger = -2; // none of a hand
    const vec2 middle = Canvas::ToPixels(control.rect().inCanvas().middle());
    for (auto kind : {InputEvent::Press, InputEvent::Release})
        Input::Feed({.kind = kind, .finger = finger, .position = middle});
}

/// Hints leave the keys to what is below them, unless they show how to begin.
void GoOn(bool alsoButtons) {
    auto all = WindowRegistry::AllWindows();
    for (size_t i = all.size(); i-- > 0;) {
        auto& window = all[i];
        if (!window->shown()) continue;
        if (const auto way = WayOn(*window, alsoButtons)) {
            // One thing may be hit again and again, as fast as by a finger; what has just come may not.
            if (way != *last && !gate->Open(seenAfter)) return;
            *last = way;
            return Tap(*way);
        }
        if (window->kind != WindowKind::Hint) return;
    }
}

} // namespace

bool Keyboard::Confirms() { return IsPressed(SDLK_RETURN, SDLK_KP_ENTER, SDLK_SPACE); }

void Keyboard::Hear() {
    if (IsPressed(SDLK_ESCAPE, SDLK_AC_BACK)) return WindowRegistry::GoBack();
    if (Confirms()) return GoOn(true);
    if (IsPressed(SDLK_LEFT, SDLK_RIGHT)) GoOn(false);
}
