#pragma once

/// Leads through the game by keys, as a finger does. Tab and the arrow keys move a ring over whatever can be pressed,
/// and Enter and Space press what it stands around. Without a ring they press the large button of the topmost window,
/// and in front of a run left and right choose how it will be played, or start it when there is no choice. Escape leads
/// back. Page Up, Page Down, Home and End turn lists.
namespace Keyboard {

/// Once in a frame.
void Hear();

/// Enter or Space, for a window that has something else to take with them.
bool Confirms();

/// What the player has used last.
enum class Hand { Finger, Mouse, Keys };
Hand InHand();

} // namespace Keyboard
