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

constexpr float stepsPerSecond = 60;             // while music plays, long frames run several steps to keep this rate
constexpr float maxMenuFrameSeconds = 1 / 30.0f; // longer frames in menus count as this long
constexpr double maxGapSeconds = 2; // a longer gap means that the computer was asleep or the process was stopped

bool isQuitting = false;
bool isAway = false;
Signal<> frameShown;

/// Converts a position in the window, measured from its top left corner, to pixels from the lower left corner.
vec2 FromWindow(float x, float y) {
    int width = 0, height = 0;
    SDL_GetWindowSize(Screen::Window(), &width, &height);
    ivec2 pixels = Screen::Size();
    return {x * float(pixels.x) / float(std::max(width, 1)), float(pixels.y) * (1 - y / float(std::max(height, 1)))};
}

void SetAway(bool away) {
    if (isAway == away) return;
    isAway = away;
    Hooks::Pause(isAway);
    Sound::Pause(isAway);
    if (isAway) Store::Flush(); // the system may end a game in the background at any time
}

/// Returns seconds on a clock that also runs while the computer sleeps. The game's own clocks don't.
double SystemTime() {
    timespec now;
    clock_gettime(CLOCK_BOOTTIME, &now);
    return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

/// Returns the shortest time for a frame. It is slightly less than the screen needs, so that the screen sets the pace.
/// Some graphics drivers don't wait for the screen.
Steady::duration MinFrameTime() {
    constexpr int usualRate = 60;
    SDL_DisplayMode mode{};
    SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(Screen::Window()), &mode);
    return std::chrono::microseconds(980'000 / (mode.refresh_rate > 0 ? mode.refresh_rate : usualRate));
}

void HandleWindow(const SDL_WindowEvent& event) {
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

/// Returns the code of a key. On Russian, Arabic or Thai keyboards, this is the Latin letter on the same key, so that
/// Ctrl+V works there, too.
int CodeOf(const SDL_Keysym& key) {
    constexpr int lastLatin = 0x24f;
    const bool isLetter = key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z;
    const bool isLatin = key.sym <= lastLatin || key.sym & SDLK_SCANCODE_MASK;
    return isLetter && !isLatin ? SDLK_a + (key.scancode - SDL_SCANCODE_A) : key.sym;
}

/// Handles an event from the window, the mouse, a finger or the keyboard. Some systems also report touches as mouse
/// events, which are ignored.
void Handle(const SDL_Event& event) {
    auto mouse = [&](InputEvent::Kind kind, float x, float y) {
        Input::Feed({.kind = kind, .position = FromWindow(x, y)});
    };
    auto touch = [&](InputEvent::Kind kind) {
        vec2 place = vec2(event.tfinger.x, 1 - event.tfinger.y) * vec2(Screen::Size());
        Input::Feed({.kind = kind, .finger = int(event.tfinger.fingerId % 1000) + 1, .position = place});
    };
    switch (event.type) {
    case SDL_QUIT: return Program::Quit();
    case SDL_WINDOWEVENT: return HandleWindow(event.window);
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
        return Input::Feed({.kind = InputEvent::KeyDown, .key = CodeOf(event.key.keysym)});
    case SDL_KEYUP: return Input::Feed({.kind = InputEvent::KeyUp, .key = CodeOf(event.key.keysym)});
    case SDL_TEXTINPUT: return Input::Feed({.kind = InputEvent::Text, .text = event.text.text});
    case SDL_TEXTEDITING: return Input::Feed({.kind = InputEvent::Composing, .text = event.edit.text});
    case SDL_DROPFILE:
        Input::Feed({.kind = InputEvent::File, .text = event.drop.file});
        return SDL_free(event.drop.file);
    }
}

/// Runs the steps that catch up with real time, and draws only the last one.
void RunSteps(double passed, bool draws) {
    int steps = 1;
    if (Sound::HasRunningClock())
        steps = std::max(1, int(std::lround(passed * stepsPerSecond)));
    else
        passed = std::min(passed, double(maxMenuFrameSeconds));
    for (int step = 1; step <= steps; ++step) Loop::Step(float(passed / steps), draws && step == steps);
}

} // namespace

bool Program::Run(const Options& options, Function<void()> begin) {
    isQuitting = isAway = false;
    // SDL would turn the system's request to quit into an event, and headless runs don't read events
    if (options.isHeadless) SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    const Screen::Options screen{.size = options.size,
                                 .isFullScreen = options.isFullScreen,
                                 .isMaximised = options.isMaximised,
                                 .title = options.title,
                                 .isHidden = options.isHeadless,
                                 .draws = options.draws};
    if (!Screen::Open(screen) && options.draws) return false;
    Sound::Start(options.isHeadless ? Sound::Card::Simulated : Sound::Card::Real);
    Loop::waitsForJobs = options.isHeadless;
    if (options.isHeadless) Random::Seed(1);
    begin();
    auto next = Steady::now();
    bool hasDrawn = false;
    double lastCheck = SystemTime();
    while (!isQuitting) {
        if (options.isHeadless) {
            const bool draws = options.draws && options.drawsEveryFrame;
            Loop::Step(options.frameSeconds, draws);
            if (draws) Screen::Show();
        } else {
            for (SDL_Event event; SDL_PollEvent(&event);) Handle(event);
            const double now = SystemTime(), gap = now - std::exchange(lastCheck, now);
            if (gap > maxGapSeconds && !isAway) { // the game didn't notice that the player was away
                SetAway(true);
                SetAway(false);
            }
            if (isAway) {
                SDL_WaitEventTimeout(nullptr, 100);
                continue;
            }
            hasDrawn = options.draws && !(drawsEverySecondFrame && hasDrawn);
            RunSteps(Sound::Elapsed(), hasDrawn);
            if (hasDrawn) Screen::Show();
            next = std::max(next + MinFrameTime(), Steady::now());
            std::this_thread::sleep_until(next);
        }
        frameShown();
    }
    Loop::Reset();
    Sound::Stop();
    return true;
}

void Program::Quit() { isQuitting = true; }
bool Program::IsQuitting() { return isQuitting; }
Signal<>& Program::OnFrame() { return frameShown; }
