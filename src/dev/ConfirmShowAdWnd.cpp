/*
 * Offers a reward in exchange for a video and answers for the player if no button is pressed.
 * OnOpen fills the texts and connects the buttons, then OnFrame runs the countdown held in
 * `secondsLeft`. The confirm button and the end of the countdown both lead to Confirm, while the
 * close button goes through OnBack, which logs the refusal first.
 */
#include "content/Rewards.h"
#include "core/Messages.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "services/EventLog.h"
#include "services/Video.h"
#include "ui/WindowBase.h"

#include <fmt/format.h>

#include <cmath>

/// Offers diamonds for a video, and accepts by itself after three seconds. Only the workshop opens it.
class ConfirmShowAdWnd final : public WindowBase<ConfirmShowAdWnd, WindowKind::Box> {
public:
    Ref<Text> payText, countdownText;
    Ref<Progress> countdownFill;
    Ref<Button> btnConfirm, btnClose;
    FIELDS(payText, countdownText, countdownFill, btnConfirm, btnClose)

protected:
    void OnOpen() override {
        closesOnOutsideTouch = false;
        payText->text = fmt::format("+{}", diamonds);
        btnConfirm->onClick = [this] { Confirm(); };
        btnClose->onClick = [this] { OnBack(); };
        EventLog::AddPlain("show_ConfirmShowAdWnd");
    }
    void OnFrame() override {
        secondsLeft -= Time::delta;
        // Returns before the widgets are updated, so the bar never gets a negative value.
        if (secondsLeft <= 0) return Confirm();
        countdownFill->value = secondsLeft / waitSeconds;
        // Rounded up, so 2.4 seconds show as "3" and the last visible number is "1", not "0".
        countdownText->text = fmt::format("{:.0f}", std::ceil(secondsLeft));
    }
    void OnBack() override {
        EventLog::AddPlain("refuse_ConfirmShowAdWnd");
        Close();
    }

private:
    static constexpr int diamonds = 30;
    static constexpr float waitSeconds = 3;

    void Confirm() {
        Close();
        Video::Ask(
            UIRoot::Instance(), RewardAdType::FreeDiamonds, "confirmed offer",
            {.pay = [] { Rewards::Give({Reward::Diamonds, diamonds}); }, .then = [] { Messages::UpdateResource(); }});
    }

    float secondsLeft = waitSeconds;
};
REGISTER(ConfirmShowAdWnd)
