/*
 * Makes the button go home, and forgets the place in MainUIWnd only if GoHome returns true.
 */
#include "level_ui/AllSongsItem.h"

#include "engine/object/Register.h"
#include "engine/ui/Button.h"
#include "flow/GameFlowManager.h"
#include "home/MainUIWnd.h"

REGISTER(AllSongsItem)

void AllSongsItem::OnCreate() {
    object().Get<Button>()->onClick = [] {
        if (GameFlowManager::GoHome()) MainUIWnd::ForgetPlace();
    };
}
