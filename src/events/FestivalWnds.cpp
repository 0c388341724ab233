#include "events/FestivalWnds.h"

#include "content/Festival.h"
#include "core/Values.h"
#include "engine/object/Register.h"
#include "events/XmasGiftWnd.h"
#include "services/EventLog.h"

REGISTER(ChristmasPopUpWnd)
REGISTER(ChristmasDescWnd)

namespace {
STORED(int, invitedIn, "ChristmasPopUpYear", 0);
}

static int ThisYear() { return int(std::chrono::year_month_day(Calendar::Day(Festival::Begin())).year()); }

bool ChristmasPopUpWnd::IsDue() { return Festival::IsOn() && invitedIn != ThisYear(); }

void ChristmasPopUpWnd::Skip() { invitedIn = ThisYear(); }

void ChristmasPopUpWnd::OnOpen() {
    Skip();
    btnClose->onClick = [this] { Close(); };
    btnReceive->onClick = [this] {
        EventLog::Add("xmas_click_popup1_receive");
        Close();
        XmasGiftWnd::Open();
    };
}

void ChristmasDescWnd::OnOpen() {
    btnClose->onClick = [this] { Close(); };
}
