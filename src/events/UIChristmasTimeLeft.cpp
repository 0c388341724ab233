#include "events/UIChristmasTimeLeft.h"

#include "content/Festival.h"
#include "core/Switches.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "engine/base/Format.h"
#include "engine/object/Register.h"
#include "events/ChristmasRankWnd.h"
#include "events/DailyTasks.h"
#include "events/FestivalGifts.h"
#include "events/FestivalWnds.h"
#include "services/EventLog.h"
#include "world/CameraShake.h"

REGISTER(UIChristmasTimeLeft)

void UIChristmasTimeLeft::Refresh() {
    countText->text = Format("{0:#,0}", *PlayerAccount::snowflakes);
    timeLeft->DeadLine = Festival::End();
    const bool isOn = Festival::IsOn(), hasGift = FestivalGifts::CanTake();
    btnGifts->SetActive(isOn || hasGift);
    giftDot->SetActive(hasGift);
    btnGifts->object().Get<CameraShake>()->SetEnabled(hasGift);
    btnTasks->SetActive(isOn);
    btnDesc->SetActive(isOn);
    taskDot->SetActive(DailyTasks::Instance().CanTake());
    rankDot->SetActive(ChristmasRankWnd::HasNews());
}

void UIChristmasTimeLeft::OnCreate() {
    const auto leadTo = [this](std::string_view window, std::string_view event) {
        return [=, this] {
            EventLog::Add(event);
            ChristmasPopUpWnd::Skip();
            Windows::Open(window);
            Refresh();
        };
    };
    PlayerAccount::snowflakes.Follow(*this, [this](int) { Refresh(); });
    DailyTasks::Changed.Add(*this, [this] { Refresh(); });
    btnGifts->onClick = leadTo("XmasGiftWnd", "xmas_click_gift");
    btnTasks->onClick = leadTo("DailyTaskWnd", "xmas_click_request");
    btnRank->onClick = leadTo("ChristmasRankWnd", "xmas_click_ranking");
    btnRank->SetActive(Switches::Now().LeaderboardFeature);
    btnDesc->onClick = leadTo("ChristmasDescWnd", "xmas_click_description");
}
