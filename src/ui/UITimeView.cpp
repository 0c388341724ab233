/*
 * Checks the time left in every fixed step, but writes the text only when the number of whole
 * hours changes.
 */
#include "ui/UITimeView.h"

#include "content/Languages.h"
#include "content/Localize.h"
#include "engine/object/Register.h"

REGISTER(UITimeView)
REGISTER(TimeOverAutoDisable)

void UITimeView::OnCreate() {
    // No result in `OnFixedStep` equals `unknown`, so the next step writes the text in the new
    // language.
    Languages::Changed().Add(*this, [this] { hoursLeft = unknown; });
}

void UITimeView::OnFixedStep() {
    const auto left = deadline - Calendar::Now();
    // Rounds up: 25 and a half hours become 26, shown as 1 day and 2 hours.
    const auto hours = left > left.zero() ? std::chrono::ceil<std::chrono::hours>(left) : std::chrono::hours(-1);
    if (hours == hoursLeft) return;
    hoursLeft = hours;
    Text& text = *object().Get<Text>();
    text.text =
        hours.count() < 0 ? "@festival_over" : Localize::Text(localizationKey, hours.count() / 24, hours.count() % 24);
}
