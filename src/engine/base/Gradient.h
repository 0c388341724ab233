#pragma once
#include "engine/base/Colour.h"

#include <vector>

struct Node;

/// Colours over a way from 0 to 1, and apart from them how opaque they are. Beyond its first and last key each stays.
struct Gradient {
    struct ColourKey {
        float at = 0;
        Colour colour;
    };
    struct AlphaKey {
        float at = 0;
        float alpha = 1;
    };
    std::vector<ColourKey> colours; ///< in their order; the alpha of these colours does not count
    std::vector<AlphaKey> alphas;

    Colour At(float share) const;
};

/// In files: `{ 0: "#FFFFFF", 0.6: "#FFD54A", 1: "#FFD54A00" }`
bool ReadValue(const Node& from, Gradient& to);
