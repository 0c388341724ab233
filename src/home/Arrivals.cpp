#include "home/Arrivals.h"

#include "content/Collection.h"
#include "content/Songs.h"
#include "core/Counters.h"
#include "core/Daily.h"
#include "core/Windows.h"
#include "data/RemoteDataTable.h"
#include "events/FestivalWnds.h"
#include "events/GreetingWnds.h"
#include "events/OriginalRewardWnd.h"
#include "home/GoldFillPopWnd.h"
#include "home/HardSongWnds.h"
#include "settings/RateUsWnd.h"
#include "settings/UpdateWnds.h"

namespace {

/// First what the player has earned, then a welcome back, gifts and the festival; offers and advice come last.
constexpr Arrivals::Greeting atHome[] = {
    {"LevelUpWnd", [] { return Songs::NewByLevel() != nullptr; }},
    {"BackWnd", &BackWnd::IsDue},
    {"OriginalRewardWnd", &OriginalRewardWnd::IsDue},
    {"WeaponPop", &WeaponPop::IsDue},
    {"BlockPopWnd", &BlockPopWnd::IsDue},
    {"HalloweenPop", &HalloweenPop::IsDue},
    {"ChristmasPopUpWnd", &ChristmasPopUpWnd::IsDue},
    {"GoldFillPopWnd", &GoldFillPopWnd::IsDue, true},
    {"TryWeaponTipsWnd", [] { return Counters::GamePlayNum >= 5 && Collection::OffersTrial(); }, true},
    {"HardSongTipWnd", &HardSongTipWnd::IsDue},
    {"RateUsWnd", &RateUsWnd::IsDue},
    {"UpdatePopupWnd", &UpdatePopupWnd::IsDue},
};

std::string RestKey(std::string_view offer) { return fmt::format("{} was closed unused", offer); }

bool Rests(std::string_view offer) {
    constexpr int daysRow = 11, usualDays = 7;
    const auto since = Calendar::Read(PrefsStore::GetString(RestKey(offer), ""));
    return since && Daily::IsWithin(*since, std::chrono::days(RemoteDataTable::Instance().Number(daysRow, usualDays)));
}

} // namespace

std::span<const Arrivals::Greeting> Arrivals::AtHome() { return atHome; }

const Arrivals::Greeting* Arrivals::Next(std::span<const Greeting> greetings) {
    const auto due = std::ranges::find_if(
        greetings, [](const Greeting& one) { return !(one.isOffer && Rests(one.window)) && one.isDue(); });
    return due == greetings.end() ? nullptr : &*due;
}

bool Arrivals::Greet(std::span<const Greeting> greetings) {
    const Greeting* next = Next(greetings);
    return next && Windows::Open(next->window);
}

void Arrivals::LetRest(std::string_view offer) {
    PrefsStore::SetString(RestKey(offer), Calendar::Text(Calendar::Now()));
}
