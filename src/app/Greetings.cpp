#include "content/Collection.h"
#include "content/Songs.h"
#include "core/Counters.h"
#include "events/FestivalWnds.h"
#include "events/GreetingWnds.h"
#include "events/OriginalRewardWnd.h"
#include "home/Arrivals.h"
#include "home/GoldFillPopWnd.h"
#include "home/HardSongWnds.h"
#include "home/NoticeWnd.h"
#include "settings/RateUsWnd.h"
#include "settings/UpdateWnds.h"

/// Rewards come first, then a welcome back, gifts and the festival. Offers and advice come last.
static constexpr Arrivals::Greeting atHome[] = {
    {"LevelUpWnd", [] { return Songs::NewByLevel() != nullptr; }},
    {.window = "BackWnd", .isDue = &BackWnd::IsDue, .isOfTheDay = true},
    {"OriginalRewardWnd", &OriginalRewardWnd::IsDue},
    {.window = "WeaponPop", .isDue = &WeaponPop::IsDue, .isOfTheDay = true},
    {"BlockPopWnd", &BlockPopWnd::IsDue},
    {.window = "HalloweenPop", .isDue = &HalloweenPop::IsDue, .isOfTheDay = true},
    {.window = "ChristmasPopUpWnd", .isDue = &ChristmasPopUpWnd::IsDue, .isOfTheDay = true},
    {"NoticeWnd", &NoticeWnd::IsDue},
    {"GoldFillPopWnd", &GoldFillPopWnd::IsDue, true},
    {"TryWeaponTipsWnd", [] { return Counters::levelsStarted >= 5 && Collection::OffersLoan(); }, true},
    {"HardSongTipWnd", &HardSongTipWnd::IsDue},
    {"RateUsWnd", &RateUsWnd::IsDue},
    {"UpdatePopupWnd", &UpdatePopupWnd::IsDue},
};

std::span<const Arrivals::Greeting> Arrivals::AtHome() { return atHome; }
