#include "engine/sound/CardTime.h"

#include <algorithm>
#include <cmath>

void CardTime::Asked(double system, double portion) {
    constexpr double silent = 0.1, bearable = 0.004;
    constexpr int certain = 8;
    const double error = next - portion - At(system);

    // Late or early by turns is only unevenness. Always on one side means that the card has lost time.
    const bool same = std::abs(error) > bearable && error * distance >= 0;
    astray = same ? astray + 1 : 0;
    distance = same ? distance + error : 0;

    if (last < 0 || system - last > silent) {
        next -= error;
        requests = 1;
    } else if (astray == certain) {
        next -= distance / certain;
        astray = 0;
        distance = 0;
    } else {
        ahead += error * std::max(0.02, 1.0 / ++requests);
    }
    last = system;
}

void CardTime::Leave(double seconds) {
    next -= seconds;
    ahead -= seconds;
}
