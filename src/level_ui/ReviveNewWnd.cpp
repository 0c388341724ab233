/*
 * Lengthens the base countdown and freezes it once covered.
 */
#include "level_ui/ReviveNewWnd.h"

#include "engine/object/Register.h"

REGISTER(ReviveNewWnd)

void ReviveNewWnd::OnOpen() {
    // Sounds start at 5, after one silent second.
    countdownSeconds = 6;
    RevivePage::OnOpen();
}

void ReviveNewWnd::OnFrame() {
    if (!wasCovered) RevivePage::OnFrame();
}
