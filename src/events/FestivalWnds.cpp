/*
 * Decides whether to invite the player to the festival, and connects the buttons of the invitation
 * and the explanation.
 */
#include "events/FestivalWnds.h"

#include "content/Festival.h"
#include "core/Values.h"
#include "engine/object/Register.h"
#include "events/XmasGiftWnd.h"
#include "services/EventLog.h"

REGISTER(ChristmasPopUpWnd)
REGISTER(ChristmasDescWnd)

namespace {
STORED(int, lastInvitedYear, "ChristmasPopUpYear", 0);
}

// The year comes from the festival's beginning, not from today, so a festival that ran past New
// Year would still invite players only once.
static int FestivalYear() { return int(std::chrono::year_month_day(Calendar::Day(Festival::Begin())).year()); }

bool ChristmasPopUpWnd::IsDue() { return Festival::IsOn() && lastInvitedYear != FestivalYear(); }

void ChristmasPopUpWnd::MarkAsInvited() { lastInvitedYear = FestivalYear(); }

void ChristmasPopUpWnd::OnOpen() {
    MarkAsInvited();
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
