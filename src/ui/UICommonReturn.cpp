#include "ui/UICommonReturn.h"

#include "engine/object/Register.h"
#include "services/AnalyticHelper.h"
#include "ui/WindowRegistry.h"

REGISTER(UICommonReturn)

void UICommonReturn::OnCreate() {
    btnBack->onClick = [] {
        WindowRegistry::GoBack();
        AnalyticHelper::SendEvent("btn_back");
    };
}
