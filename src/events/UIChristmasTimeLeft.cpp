#include "events/UIChristmasTimeLeft.h"

#include "content/Festival.h"
#include "core/Switches.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "events/ChristmasRankWnd.h"
#include "events/DailyTasks.h"
#include "events/FestivalGifts.h"

REGISTER(UIChristmasTimeLeft)

void UIChristmasTimeLeft::Refresh() {
    countText->text = Numbers::Text(*PlayerAccount::Snowflakes);
    timeLeft->DeadLine = Festival::End();
    giftDot->SetActive(Festival::IsOn() && FestivalGifts::CanTake());
    taskDot->SetActive(Festival::IsOn() && DailyTasks::Instance().CanTake());
    rankDot->SetActive(ChristmasRankWnd::HasNews());
}

void UIChristmasTimeLeft::OnCreate() {
    PlayerAccount::Snowflakes.Follow(*this, [this](int) { Refresh(); });
    DailyTasks::Changed.Add(*this, [this] { Refresh(); });
    btnGifts->onClick = [] { Windows::Open("XmasGiftWnd"); };
    btnTasks->onClick = [] { Windows::Open("DailyTaskWnd"); };
    btnRank->onClick = [this] {
        ChristmasRankWnd::Open();
        Refresh();
    };
    btnRank->SetActive(Switches::Now().LeaderboardFeature);
    btnDesc->onClick = [] { Windows::Open("ChristmasDescWnd"); };
}
