#pragma once
#include "core/Values.h"

/// Each level has another world: they take turns.
namespace Worlds {

inline const std::vector<int> inTurn{2024, 2026, 2015, 2029, 2025, 2028, 2027};
constexpr int prize = 2027;    ///< the reward of the last star task
inline Value<int> lockedTo{0}; ///< above 0 all levels have this one

int Next();

} // namespace Worlds
