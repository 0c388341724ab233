#pragma once
#include "engine/base/Function.h"
#include "engine/render/Picture.h"

struct SDL_Window;

/// The window, or a picture in memory that stands for it.
///
///     Screen::Open({.size = {720, 1280}, .title = "Songroad"});
///     while (…) {
///         world.Draw(frame);
///         Screen::Show();
///     }
///
/// Where no screen can be had, one line in the log says so and all drawing is left out.
namespace Screen {

struct Options {
    ivec2 size{720, 1280}; ///< 0: as large as it is pleasant
    bool full = false;     ///< the whole screen from the start
    bool maximised = false;
    std::string title{};
    bool hidden = false; ///< no window: for tests and pictures
    bool draws = true;   ///< off: nothing but its size is there
};

bool Open(const Options& options);
bool IsOpen();
SDL_Window* Window();

/// Of what is being drawn, in pixels. A minimised window has 0.
ivec2 Size();

/// The window takes the whole screen, or is a window again.
void ToggleFullScreen();
bool IsFullScreen();
bool IsMaximised();
/// As large as it is, or will be again, in the units of the desk.
ivec2 WindowSize();

/// Where a window stands on the free part of a desk, so that its title is there, too.
struct Place {
    ivec2 corner{0}, size{0};
    bool operator==(const Place&) const = default;
};
Place PlaceOn(const Place& desk, ivec2 wished);

/// Brings what was drawn onto the screen.
void Show();

/// Shows or hides the mouse's pointer. A hidden one is also followed outside the window: players can't see its border.
void ShowPointer(bool shown);

/// What `draw` draws, as a picture of that size with smooth edges. Screen::Size() is twice that while it runs.
Picture Capture(ivec2 size, Function<void()> draw);

/// Draws into a picture of `share` of the size, which is then stretched over the whole.
void Smaller(float share, Function<void()> draw);

} // namespace Screen
