#pragma once
#include "music/Analysis.h"

#include <optional>
#include <vector>

/// A moment at which the song moves on: a long rise or fall of its loudness.
struct Change {
    int index = 0;   ///< the frame at which it moves fastest
    float value = 0; ///< the loudness that it reaches, below zero for a fall
    FIELDS(index, value)
};

namespace Segmenter {

std::vector<Change> DetectChanges(const Analysis& analysis);

} // namespace Segmenter
