/*
 * Counts down in a coroutine, one step a second, and hides the panel after reporting 0.
 */
#include "ui/CountDownPanel.h"

#include "engine/object/Register.h"
#include "ui/Keyboard.h"
#include "ui/Pop.h"

REGISTER(CountDownPanel)

void CountDownPanel::Begin() {
    // Without this, a second `Begin` would leave two countdowns changing the same number.
    counting->Stop();
    SetActive(true);
    counting = Run(Count());
}

void CountDownPanel::OnFrame() {
    if (btnSkip->isShown() && Keyboard::IsConfirmPressed()) btnSkip->Click();
}

Routine CountDownPanel::Count() {
    for (countDownText->value = seconds; countDownText->value > 0; --countDownText->value) {
        object().Get<Pop>()->Play();
        onCount(int(countDownText->value));
        co_await Seconds(1);
    }
    onCount(0);
    End();
}
