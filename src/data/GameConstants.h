#pragma once
#include "core/Values.h"

/// Points for landings and stars, and the lengths of vibrations.
namespace GameConstants {

constexpr int perfectPlusPoints = 512;
constexpr int perfectPoints = 256;
constexpr int goodPoints = 128;
constexpr int starPoints = 500;

inline Value<int64_t> weakVibrationMs{15};
inline Value<int64_t> strongVibrationMs{45};

} // namespace GameConstants
