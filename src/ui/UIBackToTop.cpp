#include "ui/UIBackToTop.h"

#include "engine/object/Register.h"
#include "services/EventLog.h"

REGISTER(UIBackToTop)

void UIBackToTop::OnCreate() {
    mButton->SetActive(false);
    mButton->onClick = [this] {
        List()->MoveTo(0);
        EventLog::Add("xmas_click_topicon");
    };
}

void UIBackToTop::OnFrame() {
    auto list = List();
    mButton->SetActive(list && list->scroll().offset > headerHeight);
}
