#include "level_ui/ReviveNewWnd.h"

REGISTER(ReviveNewWnd)

static constexpr float giveUpAfter = 2; // seconds until the way out appears

void ReviveNewWnd::OnOpen() {
    countdown = 6;
    RevivePage::OnOpen();
    After(giveUpAfter, [this] { giveUp->SetActive(true); });
}
