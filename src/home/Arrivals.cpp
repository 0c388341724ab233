/*
 * Chooses at most one window to open by itself, and keeps presses away while it appears. Greet
 * takes the first greeting that Next finds and notes the song count, which holds back the others
 * until that count changes. LetRest stores the date that Rests checks later.
 */
#include "home/Arrivals.h"

#include "core/Daily.h"
#include "data/RemoteDataTable.h"
#include "engine/animate/Tween.h"
#include "engine/object/Template.h"
#include "engine/ui/Style.h"
#include "play/RunResult.h"
#include "ui/UIRoot.h"

namespace {

/// How many songs had been played when a window last opened by itself.
STORED(int, greetedAfter, "RunsBeforeGreeting", -1);

Global<Ref<Delay>> holdEnds;

/// Ignores presses while players are looking at something new.
void HoldPresses(float seconds) {
    auto& root = UIRoot::Instance();
    // The earlier timer has to go first, or it would let presses through before this hold is over.
    // The latest call counts, even if it is shorter.
    root.BlockTouches(true);
    (*holdEnds)->Cancel();
    *holdEnds = root.After(seconds, [&root] { root.BlockTouches(false); });
}

std::string RestKey(std::string_view offer) { return fmt::format("{} was closed unused", offer); }

// Without a readable date, the offer doesn't rest.
bool Rests(std::string_view offer) {
    constexpr int usualDays = 7;
    const auto since = Calendar::Read(PrefsStore::GetString(RestKey(offer), ""));
    return since && Daily::IsWithin(*since, std::chrono::days(RemoteDataTable::Instance().Number(
                                                RemoteDataTable::DaysThatOffersRest, usualDays)));
}

} // namespace

const Arrivals::Greeting* Arrivals::Next(std::span<const Greeting> greetings) {
    // The stored count starts at -1, so a player with 0 songs is greeted too. After a greeting at
    // 12 songs, only those of the day pass until the count changes.
    const bool hasPlayed = songsPlayed != *greetedAfter;
    const auto due = std::ranges::find_if(greetings, [=](const Greeting& one) {
        return (hasPlayed || one.isOfTheDay) && !(one.isOffer && Rests(one.window)) && one.isDue();
    });
    return due == greetings.end() ? nullptr : &*due;
}

bool Arrivals::Greet(std::span<const Greeting> greetings) {
    const Greeting* next = Next(greetings);
    if (!next) return false;
    // Noted before opening, so a window that fails to open uses up this turn as well.
    greetedAfter = *songsPlayed;
    return Open(next->window);
}

void Arrivals::WaitUntilNoticed() {
    constexpr float noticed = 0.6f; // seconds
    HoldPresses(Motion("rise").time.at(0) + noticed);
}

void Arrivals::Announce(float seconds) {
    HoldPresses(seconds);
    auto dusk = Instantiate("Veil", UIRoot::Instance().SafeLayer(UILayer::SubWindow));
    auto& group = dusk->GetOrAdd<Group>();
    group.alpha = 0;
    Tween::To(group, group.alpha, 1, seconds)->OnComplete([dusk, &group] {
        Tween::To(group, group.alpha, 0, Motion("rise").time.at(0))->OnComplete([dusk] { dusk->Destroy(); });
    });
}

void Arrivals::LetRest(Windows::Name offer) { PrefsStore::SetString(RestKey(offer), Calendar::Text(Calendar::Now())); }
