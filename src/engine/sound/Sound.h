#pragma once
#include <span>

class Clock;
class Source;

/// The sound card, which also provides the game's time.
///
///     Sound::Start(Sound::Card::Real);
///     for (;;) {
///         double passed = Sound::Elapsed();   // a headless run decides this itself
///         Sound::Step(passed);                // advances clocks and music; can be split into equal steps
///         …                                   // the game runs, and starts and stops sounds
///         Sound::Send();                      // sends the changes to the sound card, all at once
///         …                                   // the frame is drawn
///     }
namespace Sound {

constexpr int rate = 48000; ///< frames per second; a frame is a left and a right sample

enum class Card {
    Real,      ///< the computer's sound card, or a simulated one if there is none
    Simulated, ///< plays for exactly as long as each step lasts
    Manual,    ///< for tests, which call `Fill` themselves
};

/// Stops all sounds and restarts the time at 0. Before the first call, the card is simulated.
void Start(Card card);
void Stop();

/// Returns the seconds since the last call, but at most 0.25. They are measured by the sound card while it plays, and
/// otherwise by the system's clock. Time that isn't passed on to `Step` doesn't count for the game.
double Elapsed();
double Elapsed(double systemTime); ///< `systemTime` is in seconds; for tests

/// Advances clocks and sources by real time. Time::scale doesn't affect them.
void Step(double realDelta);

/// Returns true if a clock is running. In that case, the music plays on, so the game can't skip any time.
bool HasRunningClock();

/// Sends all changes to the sound card at once. `Step` does this too, but only in the next frame.
void Send();

/// Silences everything while the game is in the background. `Elapsed` leaves this time out.
void Pause(bool isAway);
void Pause(bool isAway, double systemTime);

/// Returns what a simulated card played in the last step: left, right, left, right …
std::span<const float> LastOutput();

/// Fills `stereo` with the next samples, for a card that requests them at this system time.
void Fill(std::span<float> stereo, double systemTime);

/// Called by clocks and sources themselves.
void Add(Clock& clock);
void Remove(Clock& clock);
void Add(Source& source);
void Remove(Source& source);

} // namespace Sound
