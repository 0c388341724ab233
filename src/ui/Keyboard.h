#pragma once
#include <string_view>

class ScrollRect;
class Window;

/// Lets the player use the whole game with the keyboard. Tab and the arrow keys move a ring from button to button, and
/// Enter and Space press the button inside it. Without a ring, Enter and Space press the primary button of the topmost
/// window, and before a run, left and right go to the modes, or start the run if there is only one. Escape goes back.
/// Page Up and Page Down scroll by a page and take the ring along. Home and End choose the first or last row of a list.
/// Delete presses the cross on the card that the ring is on.
namespace Keyboard {

/// Called once per frame.
void HandleKeys();

/// True if Enter or Space was just pressed while there is no ring. For windows that use these keys themselves.
bool IsConfirmPressed();

/// Puts the ring on the primary button of the topmost window, if the player uses the keys. Without this, the first
/// press of an arrow key would only show the ring. Returns false if the button can't be pressed yet.
bool ShowRing();

/// Puts the ring on the first row of a list, so that the arrow keys go on from there instead of from a text field.
void ChooseFirstRow(ScrollRect& list);

/// Puts the ring on the row with this title, if the player uses the keys. The row may still be about to appear.
void ChooseRow(const Window& page, std::string_view title);

/// Hides the ring, so that Enter presses the primary button.
void HideRing();

/// Call these in `OnClose` and `OnOpen`, so that the ring returns to its row.
void LeavePage(const Window& page);
void ReturnToPage(const Window& page);

/// Ways to control the game. `LastInput` returns the one that the player used last.
enum class InputKind { None, Mouse, Finger, Keys };
InputKind LastInput();

} // namespace Keyboard
