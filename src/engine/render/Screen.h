#pragma once
#include "engine/base/Function.h"
#include "engine/render/Picture.h"

struct SDL_Window;

/// The window that the game draws in, or an image in memory.
///
///     Screen::Open({.size = {720, 1280}, .title = "Songroad"});
///     while (…) {
///         world.Draw(frame);
///         Screen::Show();
///     }
namespace Screen {

struct Options {
    ivec2 size{720, 1280}; ///< 0 chooses a phone-shaped window that fits the screen
    bool isFullScreen = false;
    bool isMaximised = false;
    std::string title{};
    bool isHidden = false; ///< no window, for tests and screenshots
    bool draws = true;     ///< false: nothing is drawn, and only the size is known
};

/// Opens the window, or resizes it if it is open. Returns false if the game can't draw. The log then says why, unless
/// `draws` is false.
bool Open(const Options& options);
bool IsOpen();
SDL_Window* Window();

/// Returns the size of the window, or of the image being drawn, in pixels. It is 0 while the window is minimised.
ivec2 Size();

void ToggleFullScreen();
bool IsFullScreen();
bool IsMaximised();
/// Returns the window's size in desktop units. While it is full screen or maximised, returns the size it had before.
ivec2 WindowSize();

/// A rectangle on the desktop.
struct Place {
    ivec2 corner{0}, size{0};
    bool operator==(const Place&) const = default;
};
/// Returns a place for the window in the middle of the free part of the desktop, with room for its title bar. If
/// `requested` is 0, the window has the shape of a phone.
Place FitOn(const Place& desktop, ivec2 requested);

/// Shows the finished frame on the screen.
void Show();

/// Shows or hides the mouse pointer. While the pointer is hidden, the mouse also works outside the window, because
/// players can't see when it leaves.
void ShowPointer(bool isShown);

/// Returns what `draw` draws, as a picture of this size with smooth edges. It is drawn at double size, so
/// Screen::Size() is larger during the call.
Picture Capture(ivec2 size, Function<void()> draw);

/// Draws at this fraction of the size and stretches the result, to save time. A window with antialiasing is always
/// drawn at full size.
void DrawScaled(float fraction, Function<void()> draw);

} // namespace Screen
