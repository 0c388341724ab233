#include "content/ShopOffers.h"
#include "content/Songs.h"
#include "core/Counters.h"
#include "events/FestivalWnds.h"
#include "events/GreetingWnds.h"
#include "events/OriginalRewardWnd.h"
#include "home/Arrivals.h"
#include "home/GoldFillPopWnd.h"
#include "home/HardSongWnds.h"
#include "home/LevelUpWnd.h"
#include "home/NoticeWnd.h"
#include "settings/RateUsWnd.h"
#include "settings/UpdateWnds.h"
#include "shop/TryWeaponTipsWnd.h"

/// A new player level comes first, then a welcome back, gifts, the festival and news. Offers and advice come last.
static constexpr Arrivals::Greeting homeGreetings[] = {
    {LevelUpWnd::Name(), [] { return Songs::NewFromLevel() != nullptr; }},
    {.window = BackWnd::Name(), .isDue = &BackWnd::IsDue, .dependsOnDate = true},
    {OriginalRewardWnd::Name(), &OriginalRewardWnd::IsDue},
    {.window = WeaponPop::Name(), .isDue = &WeaponPop::IsDue, .dependsOnDate = true},
    {BlockPopWnd::Name(), &BlockPopWnd::IsDue},
    {.window = HalloweenPop::Name(), .isDue = &HalloweenPop::IsDue, .dependsOnDate = true},
    {.window = ChristmasPopUpWnd::Name(), .isDue = &ChristmasPopUpWnd::IsDue, .dependsOnDate = true},
    {NoticeWnd::Name(), &NoticeWnd::IsDue},
    {GoldFillPopWnd::Name(), &GoldFillPopWnd::IsDue, true},
    {TryWeaponTipsWnd::Name(), [] { return Counters::levelsStarted >= 5 && ShopOffers::OffersLoan(); }, true},
    {HardSongTipWnd::Name(), &HardSongTipWnd::IsDue},
    {RateUsWnd::Name(), &RateUsWnd::IsDue},
    {UpdatePopupWnd::Name(), &UpdatePopupWnd::IsDue},
};

std::span<const Arrivals::Greeting> Arrivals::HomeGreetings() { return homeGreetings; }
