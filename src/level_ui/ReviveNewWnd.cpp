#include "level_ui/ReviveNewWnd.h"

REGISTER(ReviveNewWnd)

void ReviveNewWnd::OnOpen() {
    countdown = 6;
    RevivePage::OnOpen();
}
