#pragma once
#include "engine/base/Function.h"
#include "engine/base/Maths.h"
#include "engine/base/Signal.h"

#include <string>

/// Opens the window and the sound card, and runs the frames until the game quits.
///
///     Program::Run({.title = "Songroad"}, [] { Scenes::Load("splash"); });
namespace Program {

struct Options {
    std::string title{};
    ivec2 size{720, 1280}; ///< 0 chooses a phone-shaped window that fits the screen
    bool isFullScreen = false;
    bool isMaximised = false;
    /// Runs without a screen or a sound card, as fast as possible. Every run is the same.
    bool isHeadless = false;
    bool draws = true;              ///< false if no images are needed at all
    bool drawsEveryFrame = true;    ///< headless only: false draws only for screenshots
    float frameSeconds = 1 / 60.0f; ///< headless only: length of a frame
};

/// Calls `begin`, then runs until the game quits. Returns false if the game can't open its window; the log says why.
bool Run(const Options& options, Function<void()> begin);
void Quit();
bool IsQuitting(); ///< `Quit` was called, so this frame is the last

/// Draws only every second frame, for slow computers. The game itself still runs every frame.
inline bool drawsEverySecondFrame = false;

/// Sent after every frame, but not after steps that only catch up with real time.
Signal<>& OnFrame();

} // namespace Program
