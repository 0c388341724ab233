/*
 * Keeps the festival header up to date. OnCreate connects the buttons and subscribes to changes of
 * snowflakes, tasks and gifts. Each change leads to Refresh, which reads all the values anew.
 */
#include "events/UIChristmasTimeLeft.h"

#include "content/Festival.h"
#include "core/Switches.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "engine/base/Format.h"
#include "engine/object/Register.h"
#include "events/ChristmasRankWnd.h"
#include "events/DailyTaskWnd.h"
#include "events/DailyTasks.h"
#include "events/FestivalGifts.h"
#include "events/FestivalWnds.h"
#include "events/XmasGiftWnd.h"
#include "services/EventLog.h"
#include "world/CameraShake.h"

REGISTER(UIChristmasTimeLeft)

void UIChristmasTimeLeft::Refresh() {
    countText->text = Format("{0:#,0}", *PlayerAccount::snowflakes);
    timeLeft->deadline = Festival::End();
    const bool isOn = Festival::IsOn(), hasGift = FestivalGifts::HasGift();
    // After the festival this button stays as long as a gift is waiting, while those for tasks and
    // information disappear.
    btnGifts->SetActive(isOn || hasGift);
    giftDot->SetActive(hasGift);
    btnGifts->object().Get<CameraShake>()->SetEnabled(hasGift);
    btnTasks->SetActive(isOn);
    btnInfo->SetActive(isOn);
    taskDot->SetActive(DailyTasks::Instance().HasReward());
    rankDot->SetActive(ChristmasRankWnd::HasNews());
}

void UIChristmasTimeLeft::OnCreate() {
    // Builds the action for each of the four buttons. The event is kept as a view, so its text
    // must outlive the button, as a literal does.
    const auto opens = [this](Windows::Name window, std::string_view event) {
        return [=, this] {
            EventLog::Add(event);
            ChristmasPopUpWnd::MarkAsInvited();
            window.Open();
            // None of the subscriptions below is about `rankDot`, so it is brought up to date here
            // after a press.
            Refresh();
        };
    };
    PlayerAccount::snowflakes.Follow(*this, [this](int) { Refresh(); });
    DailyTasks::Changed.Add(*this, [this] { Refresh(); });
    FestivalGifts::Changed.Add(*this, [this] { Refresh(); });
    btnGifts->onClick = opens(XmasGiftWnd::Name(), "xmas_click_gift");
    btnTasks->onClick = opens(DailyTaskWnd::Name(), "xmas_click_request");
    btnRank->onClick = opens(ChristmasRankWnd::Name(), "xmas_click_ranking");
    btnRank->SetActive(Switches::Now().LeaderboardFeature);
    btnInfo->onClick = opens(ChristmasDescWnd::Name(), "xmas_click_description");
}
