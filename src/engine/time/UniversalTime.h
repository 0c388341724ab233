#pragma once
#include "engine/time/Calendar.h"

#include <cstdint>

namespace Calendar {

/// The player's time of a moment as servers count it: milliseconds since 1970, the same everywhere.
inline Moment FromMilliseconds(int64_t universal) {
    return Moment(std::chrono::floor<std::chrono::seconds>(std::chrono::milliseconds(universal)) + Offset());
}

} // namespace Calendar
