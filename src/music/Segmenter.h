#pragma once
#include "music/Analysis.h"

#include <optional>
#include <vector>

/// A moment at which a new section begins, because the loudness rises or falls for a long time.
struct Change {
    int index = 0;   ///< frame with the fastest change
    float value = 0; ///< the loudness it reaches; negative for a fall
    FIELDS(index, value)
};

namespace Segmenter {

std::vector<Change> DetectChanges(const Analysis& analysis);

} // namespace Segmenter
