#pragma once
#include "core/Windows.h"

#include <span>

/// Opens one window by itself when the player comes home: a gift, an offer or some news. The next one waits until they
/// have played another song, so that they never have to close one window after another.
///
///     Arrivals::Greet(Arrivals::HomeGreetings());
///
/// To add a greeting, add a row to the list in app/Greetings.cpp.
namespace Arrivals {

struct Greeting {
    Windows::Name window; ///< must open without a value
    bool (*isDue)();
    bool isOffer = false;             ///< once declined, doesn't open by itself for a week
    bool opensWithoutNewSong = false; ///< can open even if no song has been played since the last greeting
};

/// Returns the greetings of the home screen, the most important first.
std::span<const Greeting> HomeGreetings();

/// Returns the first greeting that is due, or nullptr.
const Greeting* Next(std::span<const Greeting> greetings);
/// Opens the first greeting that is due. Returns false if no window has opened.
bool Greet(std::span<const Greeting> greetings);
/// Ignores presses until players have noticed the window that has just opened.
void WaitUntilNoticed();
/// Opens a window that the player hasn't asked for. It ignores presses for a moment, because they were meant for the
/// page behind it.
bool Open(const auto& window, const auto&... value) {
    if (!window.Open(value...)) return false;
    WaitUntilNoticed();
    return true;
}
/// Dims the screen and ignores presses for some seconds, before a window opens by itself.
void DimScreen(float seconds);

/// Keeps an offer from opening by itself for a week.
void HideForAWeek(Windows::Name offer);

} // namespace Arrivals
