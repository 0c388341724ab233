#include "level_ui/ReviveNewWnd.h"

REGISTER(ReviveNewWnd)

static constexpr float giveUpAfter = 2; // seconds until the way out appears

void ReviveNewWnd::OnOpen() {
    RevivePage::OnOpen();
    After(giveUpAfter, [this] { giveUp->SetActive(true); });
}
