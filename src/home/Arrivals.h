#pragma once
#include "core/Windows.h"

#include <span>

/// What opens by itself: of all that is due only the first, and the others wait until he comes home from another song.
/// Nobody has to clear his way through windows.
///
///     Arrivals::Greet(Arrivals::AtHome());
///
/// Who has something to say adds a row to that list, in app/Greetings.cpp, which knows every window.
namespace Arrivals {

struct Greeting {
    Windows::Name window; ///< it finds by itself what it shows
    bool (*isDue)();
    bool isOffer = false;    ///< one that was closed unused rests for a week
    bool isOfTheDay = false; ///< the calendar brings it; all others wait for a song since the last greeting
};

/// A second after the player has come home.
std::span<const Greeting> AtHome();

/// The first that is due and does not rest; none is nullptr.
const Greeting* Next(std::span<const Greeting> greetings);
/// Opens that one. False when there is none.
bool Greet(std::span<const Greeting> greetings);
/// Ignores presses until players have noticed the window that has just opened.
void WaitUntilNoticed();
/// A window that nobody has asked for. It takes its first press when it has stood still for a moment: one that was
/// meant for what lay below does not hit it.
bool Open(const auto& window, const auto&... value) {
    if (!window.Open(value...)) return false;
    WaitUntilNoticed();
    return true;
}
/// Something is about to come: until then it gets dark, and nothing takes a press.
void Announce(float seconds);

/// The player has closed this offer without using it. It stays where it always stands.
void LetRest(Windows::Name offer);

} // namespace Arrivals
