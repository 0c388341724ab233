/*
 * Connects the shared back button to the window registry's way back and logs each press.
 */
#include "ui/UICommonReturn.h"

#include "engine/object/Register.h"
#include "services/EventLog.h"
#include "ui/WindowRegistry.h"

REGISTER(UICommonReturn)

void UICommonReturn::OnCreate() {
    btnBack->onClick = [] {
        WindowRegistry::GoBack();
        EventLog::Add("btn_back");
    };
}
