/*
 * Looks for the list below its parent every frame and shows the button only while that list is
 * scrolled past headerHeight.
 */
#include "ui/UIBackToTop.h"

#include "engine/object/Register.h"
#include "services/EventLog.h"

REGISTER(UIBackToTop)

void UIBackToTop::OnCreate() {
    btnToTop->SetActive(false);
    btnToTop->onClick = [this] {
        List()->MoveTo(0);
        EventLog::Add("xmas_click_topicon");
    };
}

void UIBackToTop::OnFrame() {
    auto list = List();
    btnToTop->SetActive(list && list->scroll().offset > headerHeight);
}
