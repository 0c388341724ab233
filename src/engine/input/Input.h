#pragma once
#include "engine/base/Maths.h"
#include "engine/base/Signal.h"

#include <span>
#include <string>

/// A finger on the screen. The mouse is finger 0 while its button is down.
struct Finger {
    enum Phase { Began, Moved, Stationary, Ended, Cancelled }; ///< from `Ended` on, the finger is off the screen

    int id = 0;
    vec2 position{0}; ///< pixels from the lower left corner
    Phase phase = Began;
    bool isOverUi = false;
};

/// An event from the window, a test or the autopilot.
struct InputEvent {
    enum Kind { Press, Move, Release, Cancel, Hover, Leave, Wheel, KeyDown, KeyUp, Text, Composing, File };

    Kind kind = Press;
    int finger = 0;
    vec2 position{0};   ///< pixels from the lower left corner; for the wheel: notches it has turned
    int key = 0;        ///< SDL key code
    std::string text{}; ///< the text typed, or the path of a file
};

/// The state of fingers, mouse and keys. Events come from the window, tests and the autopilot.
///
///     for (const Finger& finger : Input::Fingers())
///         if (finger.phase == Finger::Moved && !finger.isOverUi) Steer(finger);
namespace Input {

std::span<const Finger> Fingers();

/// Returns the fingers for steering. While there are none, the mouse counts as a finger, so players can steer without
/// holding its button.
std::span<const Finger> Pointing();

/// Return true if a key was pressed in this frame, or is held down. `key` is an SDL key code. `Pressed` ignores keys
/// that a text field has used.
bool Pressed(int key);
bool Held(int key);

/// Switches all controls on or off. Fingers and keys can still be read. Calls aren't counted: a single `EnableUi(true)`
/// always switches the controls on.
void EnableUi(bool on);

void Feed(InputEvent event);

/// Receives the events in order, unless controls are switched off. Returns true if the event was meant for a control.
using Listener = Function<bool(const InputEvent&)>;
void Listen(Listener ui);

/// Sent for each file that is dropped on the window, with its path.
Signal<const std::string&>& OnFile();

/// Applies the events since the last frame. Called at the start of a frame.
void Step();

} // namespace Input
