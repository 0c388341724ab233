#pragma once

/// When each sample is heard, in the game's own time. The card asks for sound in uneven portions; between and across
/// them the system's clock helps out, and its distance to the card's is followed slowly.
struct CardTime {
    double next = 0;  ///< when the next sample that is mixed will be heard
    double ahead = 0; ///< of the system's clock

    double At(double system) const { return system + ahead; }

    /// The card asks for so many seconds more: one such portion is playing while this one is made.
    void Asked(double system, double portion);

    /// Time that never happened, for the game and for what is heard.
    void Leave(double seconds);

    /// The card asks again after a rest: the next request shows anew where it stands.
    void Rest() { last = -1; }

private:
    double last = -1;
    int requests = 0;
    int astray = 0;
    double distance = 0;
};
