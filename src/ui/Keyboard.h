#pragma once

/// Leads through the game by keys, as a finger does: Enter and Space press the large button of the topmost window, and
/// in front of a run an arrow key starts it. Escape leads back.
namespace Keyboard {

/// Once in a frame.
void Hear();

/// Enter or Space, for a window that has something else to take with them.
bool Confirms();

} // namespace Keyboard
