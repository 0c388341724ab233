/*
 * Picks the window that opens by itself and ignores presses around that moment. Greet takes the
 * first greeting that is due, records the number of songs played and opens the window. Next
 * compares that number to hold back the following greeting, and leaves out offers that were closed
 * recently.
 */
#include "flow/Arrivals.h"

#include "core/Daily.h"
#include "data/RemoteDataTable.h"
#include "engine/animate/Tween.h"
#include "engine/object/Template.h"
#include "engine/ui/Style.h"
#include "play/RunResult.h"
#include "ui/UIRoot.h"

namespace {

/// The value of `songsPlayed` when the last greeting opened.
STORED(int, songsAtLastGreeting, "RunsBeforeGreeting", -1);

// Shared by all blocks: a new one cancels the earlier timer, which would otherwise let presses
// through too soon.
Global<Ref<Delay>> blockEnd;

void IgnorePresses(float seconds) {
    auto& root = UIRoot::Instance();
    root.BlockTouches(true);
    (*blockEnd)->Cancel();
    *blockEnd = root.After(seconds, [&root] { root.BlockTouches(false); });
}

std::string ClosedKey(std::string_view offer) { return fmt::format("{} was closed unused", offer); }

bool WasClosedRecently(std::string_view offer) {
    constexpr int defaultDays = 7;
    const auto since = Calendar::Read(PrefsStore::GetString(ClosedKey(offer), ""));
    // An offer without a readable date counts as not closed.
    return since && Daily::IsWithin(*since, std::chrono::days(RemoteDataTable::Instance().Number(
                                                RemoteDataTable::DaysToHideOffers, defaultDays)));
}

} // namespace

const Arrivals::Greeting* Arrivals::Next(std::span<const Greeting> greetings) {
    // The stored number starts at -1, so the first greeting can open even at 0 songs.
    const bool hasPlayed = songsPlayed != *songsAtLastGreeting;
    const auto due = std::ranges::find_if(greetings, [=](const Greeting& one) {
        return (hasPlayed || one.opensWithoutNewSong) && !(one.isOffer && WasClosedRecently(one.window)) && one.isDue();
    });
    return due == greetings.end() ? nullptr : &*due;
}

bool Arrivals::Greet(std::span<const Greeting> greetings) {
    const Greeting* next = Next(greetings);
    if (!next) return false;
    // Set before Open, so a window that fails to open uses up the turn too.
    songsAtLastGreeting = *songsPlayed;
    return Open(next->window);
}

void Arrivals::WaitUntilNoticed() {
    constexpr float noticeSeconds = 0.6f;
    IgnorePresses(Motion("rise").time.at(0) + noticeSeconds);
}

void Arrivals::DimScreen(float seconds) {
    IgnorePresses(seconds);
    auto veil = Instantiate("Veil", UIRoot::Instance().SafeLayer(UILayer::SubWindow));
    auto& group = veil->GetOrAdd<Group>();
    group.alpha = 0;
    // `group` belongs to the veil, which must therefore last until the second fade has ended.
    Tween::To(group, group.alpha, 1, seconds)->OnComplete([veil, &group] {
        Tween::To(group, group.alpha, 0, Motion("rise").time.at(0))->OnComplete([veil] { veil->Destroy(); });
    });
}

void Arrivals::HideForAWeek(Windows::Name offer) {
    PrefsStore::SetString(ClosedKey(offer), Calendar::Text(Calendar::Now()));
}
