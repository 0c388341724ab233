#pragma once
#include "core/Values.h"

/// Numbers that the level, the buffs and the windows share.
namespace GameConstants {

constexpr float BuffData_Amplify = 1000; ///< tables hold thousandths

constexpr int HitPerfectPlusScore = 512;
constexpr int HitPerfectScore = 256;
constexpr int HitGoodScore = 128;
constexpr int HitStarScore = 500;

inline Value<int64_t> Vibrate_Time_Weak{15}; ///< milliseconds
inline Value<int64_t> Vibrate_Time_Fierce{45};

} // namespace GameConstants
