#include "home/Arrivals.h"

#include "core/Counters.h"
#include "core/Daily.h"
#include "core/Windows.h"
#include "data/RemoteDataTable.h"

namespace {

/// So many runs had been played when something opened by itself.
STORED(int, greetedAfter, "RunsBeforeGreeting", -1);

std::string RestKey(std::string_view offer) { return fmt::format("{} was closed unused", offer); }

bool Rests(std::string_view offer) {
    constexpr int usualDays = 7;
    const auto since = Calendar::Read(PrefsStore::GetString(RestKey(offer), ""));
    return since && Daily::IsWithin(*since, std::chrono::days(RemoteDataTable::Instance().Number(
                                                RemoteDataTable::DaysThatOffersRest, usualDays)));
}

} // namespace

const Arrivals::Greeting* Arrivals::Next(std::span<const Greeting> greetings) {
    const bool hasPlayed = Counters::SettlementTimes != *greetedAfter;
    const auto due = std::ranges::find_if(greetings, [=](const Greeting& one) {
        return (hasPlayed || one.cannotWait) && !(one.isOffer && Rests(one.window)) && one.isDue();
    });
    return due == greetings.end() ? nullptr : &*due;
}

bool Arrivals::Greet(std::span<const Greeting> greetings) {
    const Greeting* next = Next(greetings);
    if (!next) return false;
    greetedAfter = *Counters::SettlementTimes;
    return Windows::Open(next->window);
}

void Arrivals::LetRest(std::string_view offer) {
    PrefsStore::SetString(RestKey(offer), Calendar::Text(Calendar::Now()));
}
