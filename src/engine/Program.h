#pragma once
#include "engine/base/Function.h"
#include "engine/base/Maths.h"
#include "engine/base/Signal.h"

#include <string>

/// The window, the sound card and the frames between the first and the last.
///
///     Program::Run({.title = "Songroad"}, [] { Scenes::Load("splash"); });
namespace Program {

struct Options {
    std::string title{};
    ivec2 size{720, 1280}; ///< as for Screen::Options
    bool full = false;
    bool maximised = false;
    /// No screen, no sound device: the game owns every clock and runs as fast as the machine allows, alike each time.
    bool headless = false;
    bool draws = true;              ///< there can be pictures
    bool drawsEveryFrame = true;    ///< headless: every frame, and not only when somebody takes a picture
    float frameSeconds = 1 / 60.0f; ///< headless: the length of a frame
};

/// Lives frames until somebody quits. False when nothing can be shown, for a reason that the log names.
bool Run(const Options& options, Function<void()> begin);
void Quit();
bool IsQuitting(); ///< this frame is the last

/// On: only every second step is drawn, for computers that are slow to draw. The game goes on in all of them.
inline bool drawsEverySecondFrame = false;

/// After each frame that was shown.
Signal<>& OnFrame();

} // namespace Program
