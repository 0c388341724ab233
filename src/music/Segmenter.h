#pragma once
#include "music/Analysis.h"

#include <optional>
#include <vector>

/// The start of a new section, where the loudness rises or falls steeply or for a long time.
struct Change {
    int index = 0;   ///< frame with the fastest change
    float value = 0; ///< loudness after the change; negative for a fall
    FIELDS(index, value)
};

namespace Segmenter {

std::vector<Change> DetectChanges(const Analysis& analysis);

} // namespace Segmenter
