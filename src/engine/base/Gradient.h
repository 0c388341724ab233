#pragma once
#include "engine/base/Colour.h"

#include <vector>

struct Node;

/// Colours along a range from 0 to 1, with separate keys for alpha. Before the first key and after the last one, the
/// colour doesn't change.
struct Gradient {
    struct ColourKey {
        float at = 0; ///< position in the gradient, 0 to 1
        Colour colour;
    };
    struct AlphaKey {
        float at = 0; ///< position in the gradient, 0 to 1
        float alpha = 1;
    };
    std::vector<ColourKey> colours; ///< sorted by `at`; the alpha of these colours is ignored
    std::vector<AlphaKey> alphas;   ///< sorted by `at`

    Colour At(float fraction) const;
};

/// Reads `{ 0: "#FFFFFF", 0.6: "#FFD54A", 1: "#FFD54A00" }`.
bool ReadValue(const Node& from, Gradient& to);
