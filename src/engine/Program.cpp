#include "engine/Program.h"

#include "engine/Loop.h"
#include "engine/base/Random.h"
#include "engine/input/Input.h"
#include "engine/object/Hooks.h"
#include "engine/render/Screen.h"
#include "engine/sound/Sound.h"
#include "engine/store/Store.h"
#include "engine/time/Time.h"

#include <SDL.h>
#include <chrono>
#include <cmath>
#include <ctime>
#include <thread>
#include <utility>

namespace {

using Steady = std::chrono::steady_clock;

constexpr float mostPerSecond = 60;                         // many rules count frames
constexpr float longestInMenus = 1 / 30.0f;                 // the rest of a long frame never happened
constexpr double longestHalt = 2;                           // then the computer slept, or the game was stopped
constexpr auto shortest = std::chrono::microseconds(16300); // a little less than a screen's own 60th

bool quits = false;
bool away = false;
Signal<> frameShown;

vec2 FromWindow(float x, float y) {
    int width = 0, height = 0;
    SDL_GetWindowSize(Screen::Window(), &width, &height);
    ivec2 pixels = Screen::Size();
    return {x * float(pixels.x) / float(std::max(width, 1)), float(pixels.y) * (1 - y / float(std::max(height, 1)))};
}

void SetAway(bool now) {
    if (away == now) return;
    away = now;
    Hooks::Pause(away);
    Sound::Pause(away);
    if (away) Store::Flush(); // who puts a phone away may never come back
}

/// Also while the computer slept, which the clocks of the game don't count.
double SystemTime() {
    timespec now;
    clock_gettime(CLOCK_BOOTTIME, &now);
    return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

void HearWindow(const SDL_WindowEvent& event) {
    switch (event.event) {
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_HIDDEN: return SetAway(true);
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_SHOWN: return SetAway(false);
    case SDL_WINDOWEVENT_LEAVE: return Input::Feed({.kind = InputEvent::Leave});
    case SDL_WINDOWEVENT_FOCUS_GAINED: return Hooks::Focus(true);
    case SDL_WINDOWEVENT_FOCUS_LOST: return Hooks::Focus(false);
    }
}

/// The mouse is finger 0, and a touch that the system also reports as a mouse is heard once.
void Hear(const SDL_Event& event) {
    auto mouse = [&](InputEvent::Kind kind, float x, float y) {
        Input::Feed({.kind = kind, .position = FromWindow(x, y)});
    };
    auto touch = [&](InputEvent::Kind kind) {
        vec2 place = vec2(event.tfinger.x, 1 - event.tfinger.y) * vec2(Screen::Size());
        Input::Feed({.kind = kind, .finger = int(event.tfinger.fingerId % 1000) + 1, .position = place});
    };
    switch (event.type) {
    case SDL_QUIT: return Program::Quit();
    case SDL_WINDOWEVENT: return HearWindow(event.window);
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        if (event.button.which == SDL_TOUCH_MOUSEID || event.button.button != SDL_BUTTON_LEFT) return;
        return mouse(event.type == SDL_MOUSEBUTTONDOWN ? InputEvent::Press : InputEvent::Release, float(event.button.x),
                     float(event.button.y));
    case SDL_MOUSEMOTION:
        if (event.motion.which == SDL_TOUCH_MOUSEID) return;
        return mouse(event.motion.state & SDL_BUTTON_LMASK ? InputEvent::Move : InputEvent::Hover,
                     float(event.motion.x), float(event.motion.y));
    case SDL_MOUSEWHEEL:
        return Input::Feed({.kind = InputEvent::Wheel, .position = {event.wheel.preciseX, event.wheel.preciseY}});
    case SDL_FINGERDOWN: return touch(InputEvent::Press);
    case SDL_FINGERMOTION: return touch(InputEvent::Move);
    case SDL_FINGERUP: return touch(InputEvent::Release);
    case SDL_KEYDOWN:
        if (event.key.keysym.sym == SDLK_F11 && !event.key.repeat) Screen::ToggleFullScreen();
        return Input::Feed({.kind = InputEvent::KeyDown, .key = event.key.keysym.sym});
    case SDL_KEYUP: return Input::Feed({.kind = InputEvent::KeyUp, .key = event.key.keysym.sym});
    case SDL_TEXTINPUT: return Input::Feed({.kind = InputEvent::Text, .text = event.text.text});
    case SDL_TEXTEDITING: return Input::Feed({.kind = InputEvent::Composing, .text = event.edit.text});
    case SDL_DROPFILE:
        Input::Feed({.kind = InputEvent::File, .text = event.drop.file});
        return SDL_free(event.drop.file);
    }
}

/// One picture and all the steps that lead to it.
void LiveFrame(double passed, bool draws) {
    int steps = 1;
    if (Sound::KeepsTime())
        steps = std::max(1, int(std::lround(passed * mostPerSecond)));
    else
        passed = std::min(passed, double(longestInMenus));
    for (int step = 1; step <= steps; ++step) Loop::Step(float(passed / steps), draws && step == steps);
}

} // namespace

bool Program::Run(const Options& options, Function<void()> begin) {
    quits = away = false;
    // without a window nobody hears a polite request to end
    if (options.headless) SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    const Screen::Options screen{.size = options.size,
                                 .full = options.full,
                                 .maximised = options.maximised,
                                 .title = options.title,
                                 .hidden = options.headless,
                                 .draws = options.draws};
    if (!Screen::Open(screen) && options.draws) return false;
    Sound::Start(options.headless ? Sound::Card::Simulated : Sound::Card::Real);
    Loop::waitsForJobs = options.headless;
    if (options.headless) Random::Seed(1);
    begin();
    auto next = Steady::now();
    bool hasDrawn = false;
    double looked = SystemTime();
    while (!quits) {
        if (options.headless) {
            const bool draws = options.draws && options.drawsEveryFrame;
            Loop::Step(options.frameSeconds, draws);
            if (draws) Screen::Show();
        } else {
            for (SDL_Event event; SDL_PollEvent(&event);) Hear(event);
            const double now = SystemTime(), halted = now - std::exchange(looked, now);
            if (halted > longestHalt && !away) SetAway(true), SetAway(false); // the player was, too
            if (away) {
                SDL_WaitEventTimeout(nullptr, 100);
                continue;
            }
            hasDrawn = options.draws && !(drawsEverySecondFrame && hasDrawn);
            LiveFrame(Sound::Elapsed(), hasDrawn);
            if (hasDrawn) Screen::Show();
            next = std::max(next + shortest, Steady::now());
            std::this_thread::sleep_until(next);
        }
        frameShown();
    }
    Loop::Reset();
    Sound::Stop();
    return true;
}

void Program::Quit() { quits = true; }
bool Program::IsQuitting() { return quits; }
Signal<>& Program::OnFrame() { return frameShown; }
