#pragma once
#include <span>

class Clock;
class Source;

/// The sound card, and the time that it gives to the game.
///
///     Sound::Start(Sound::Card::Real);                  // nothing to do when headless
///     for (;;) {                                        // the frame loop
///         double passed = Sound::Elapsed();             // headless: whatever the game decides
///         Sound::Step(passed);                          // clocks and music move; or several equal parts, one a step
///         …                                             // the game plays, stops, sets clocks
///         Sound::Send();                                // before drawing: all of it is heard with the next samples
///         …
///     }
namespace Sound {

constexpr int rate = 48000;

enum class Card {
    Real,      ///< the computer's; when it has none, the pretended one
    Simulated, ///< plays in every step exactly what the step lasts
    Manual,    ///< somebody else calls `Fill`
};

/// Everything begins anew: no sound plays, and the time is 0. Before the first call the card is a pretended one.
void Start(Card card);
void Stop();

/// Real seconds since the last call: from the card while it runs, from the system's clock otherwise, and never more
/// than 0.25. What the loop then leaves out in `Step` has never happened.
double Elapsed();
double Elapsed(double system);

/// Moves clocks and sources on by real time, which no time scale touches.
void Step(double realDelta);

/// Whether a clock runs: then no time may be left out, for the music goes on.
bool KeepsTime();

/// Hands over what the game has changed, all at once. `Step` does it too, a frame later.
void Send();

/// While the game is away nothing sounds, and the time never happened.
void Pause(bool away);
void Pause(bool away, double system);

/// What the pretended card played in the last step: left, right, left, right …
std::span<const float> LastOutput();

/// The next samples, for a card that asks for them at this system time.
void Fill(std::span<float> stereo, double system);

/// Clocks and sources tell of themselves.
void Add(Clock& clock);
void Remove(Clock& clock);
void Add(Source& source);
void Remove(Source& source);

} // namespace Sound
