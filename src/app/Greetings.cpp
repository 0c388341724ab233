/*
 * Provides the table of windows that can greet the player on the home screen. Each entry pairs a
 * window's name with a test that tells whether it is due. Some entries also carry a flag: either
 * the window may open without a new song, or it counts as an offer. The tests are stored as
 * functions, so they read the player's state when they are called, not when the table is built.
 */
#include "content/ShopOffers.h"
#include "content/Songs.h"
#include "core/Counters.h"
#include "events/FestivalWnds.h"
#include "events/GreetingWnds.h"
#include "events/OriginalRewardWnd.h"
#include "flow/Arrivals.h"
#include "home/GoldFillPopWnd.h"
#include "home/HardSongWnds.h"
#include "home/LevelUpWnd.h"
#include "home/NoticeWnd.h"
#include "settings/RateUsWnd.h"
#include "settings/UpdateWnds.h"
#include "shop/TryWeaponTipsWnd.h"

/// The windows that may open by themselves on the home screen. If several are due, the first one in this list opens.
static constexpr Arrivals::Greeting homeGreetings[] = {
    {LevelUpWnd::Name(), [] { return Songs::NewFromLevel() != nullptr; }},
    {.window = BackWnd::Name(), .isDue = &BackWnd::IsDue, .opensWithoutNewSong = true},
    {.window = OriginalRewardWnd::Name(), .isDue = &OriginalRewardWnd::IsDue, .opensWithoutNewSong = true},
    {.window = WeaponPop::Name(), .isDue = &WeaponPop::IsDue, .opensWithoutNewSong = true},
    {BlockPopWnd::Name(), &BlockPopWnd::IsDue},
    {.window = HalloweenPop::Name(), .isDue = &HalloweenPop::IsDue, .opensWithoutNewSong = true},
    {.window = ChristmasPopUpWnd::Name(), .isDue = &ChristmasPopUpWnd::IsDue, .opensWithoutNewSong = true},
    {NoticeWnd::Name(), &NoticeWnd::IsDue},
    {.window = GoldFillPopWnd::Name(), .isDue = &GoldFillPopWnd::IsDue, .isOffer = true},
    {.window = TryWeaponTipsWnd::Name(),
     .isDue = [] { return Counters::levelsStarted >= 5 && ShopOffers::OffersLoan(); },
     .isOffer = true},
    {HardSongTipWnd::Name(), &HardSongTipWnd::IsDue},
    {RateUsWnd::Name(), &RateUsWnd::IsDue},
    {UpdatePopupWnd::Name(), &UpdatePopupWnd::IsDue},
};

// The span refers to a static array, so it stays valid for the whole run and callers needn't copy
// the entries.
std::span<const Arrivals::Greeting> Arrivals::HomeGreetings() { return homeGreetings; }
