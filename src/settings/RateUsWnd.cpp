/*
 * Leads the player from choosing stars to a thank-you that closes the window by itself. Choose
 * keeps the number of stars, Submit stores that a rating was given, and Thank changes the texts
 * and starts the closing. The daily counters written here decide what IsDue returns next.
 */
#include "settings/RateUsWnd.h"

#include "core/Counters.h"
#include "core/Daily.h"
#include "core/Switches.h"
#include "data/PlayerAccount.h"
#include "data/WeaponTable.h"
#include "engine/object/Register.h"
#include "services/EventLog.h"
#include "services/Links.h"
#include "settings/SettingWnd.h"

REGISTER(RateUsWnd)

/// Saved as the number of today's requests once the player has rated the game, so that the window doesn't ask again
/// that day.
static constexpr int requestsAfterRating = 999;

bool RateUsWnd::IsDue() {
    // Needs at least two runs with three stars. OnOpen sets that count back to 0, so a second
    // request takes two more. The value 999 fails the last check.
    return Switches::Now().ratingFeature && Links::Exists(Links::Shop) && Counters::runsThisSession > 0 &&
           Daily::threeStarRuns > 1 && Daily::ratingRequests <= 1;
}

void RateUsWnd::OnOpen() {
    const auto settings = SettingWnd::Instance();
    if (!settings || !settings->isShown()) { // players who open the window from the settings haven't been asked
        ++Daily::ratingRequests;
        Daily::threeStarRuns = 0;
    }
    ball->ShowPlayersBall();
    stars->onRated = [this](int count) { Choose(count); };
    btnOk->onClick = [this] { Submit(); };
    btnNo->onClick = [this] { Decline(); };
}

void RateUsWnd::Choose(int count) {
    chosen = count;
    hint->SetActive(false);
    btnOk->SetActive(true);
    // Five stars need no press on the OK button; fewer wait for it.
    if (count == 5) Submit();
}

void RateUsWnd::Submit() {
    EventLog::Add("btn_rate_ok", {{"stars", chosen}});
    Daily::ratingRequests = requestsAfterRating;
    Thank();
    if (chosen == 5) Links::Open(Links::Shop);
}

void RateUsWnd::Decline() {
    if (Daily::ratingRequests < requestsAfterRating) EventLog::Add("btn_rate_no", {{"stars", chosen}});
    Close();
}

void RateUsWnd::Thank() {
    title->text = "@rate_thanks";
    hint->text = "@rate_thanks_info";
    hint->SetActive(true);
    btnOk->SetActive(false);
    cheer->SetActive(true);
    ball->ball->hops = true;
    IgnoreTouches();
    After(2, [this] { FadeClose(); });
}

void RateUsWnd::ShowSample() {
    if (SampleState() == "chosen") stars->star[3]->Click();
    if (SampleState() == "thanks") {
        stars->Show(5);
        // Submit would also log and store a rating and open the shop.
        Thank();
    }
}
