#pragma once
#include "engine/base/Maths.h"
#include "engine/base/Signal.h"

#include <span>
#include <string>

/// One finger on the screen. The mouse is finger 0 while its button is down.
struct Finger {
    enum Phase { Began, Moved, Stationary, Ended, Cancelled };

    int id = 0;
    vec2 position{0}; ///< pixels from the lower left
    Phase phase = Began;
    bool isOverUi = false;
};

/// What came from outside, one thing after the other.
struct InputEvent {
    enum Kind { Press, Move, Release, Cancel, Hover, Leave, Wheel, KeyDown, KeyUp, Text, Composing, File };

    Kind kind = Press;
    int finger = 0;
    vec2 position{0};   ///< pixels from the lower left; of the wheel: how far it turned
    int key = 0;        ///< a key of the keyboard, by SDL's number
    std::string text{}; ///< what was typed; the path of a file
};

/// Fingers, mouse and keys. The window feeds it; so do tests, and the autopilot.
///
///     for (const Finger& finger : Input::Fingers())
///         if (finger.phase == Finger::Moved && !finger.isOverUi) Steer(finger);
namespace Input {

std::span<const Finger> Fingers();

/// The same for who steers: while no finger is down, the mouse over the window counts as one.
std::span<const Finger> Pointing();

/// Keys of the keyboard.
bool Pressed(int key);
bool Held(int key);

/// Off: no control hears anything. Fingers and keys stay readable. Off twice and on once is on.
void EnableUi(bool on);

void Feed(InputEvent event);

/// Raised for each event, in order, before the next one is looked at; answering true marks the finger as over the
/// interface.
using Listener = Function<bool(const InputEvent&)>;
void Listen(Listener ui);

/// Files that the player drops on the window, by their paths.
Signal<const std::string&>& OnFile();

/// At the start of a frame: hands out what was fed since the last.
void Step();

} // namespace Input
