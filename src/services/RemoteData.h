#pragma once
#include "engine/base/Fields.h"
#include "engine/time/Calendar.h"

#include <string>

/// Values that could be tuned after the game has gone out. Nobody is asked for them: these hold, unless a file
/// remote.json in the player's folder says otherwise.
struct RemoteValues {
    int Xmas_Triple_Snowflake = 0;
    std::string Xmas_Over_Time = "2024_12_26_23_59_59";
    int BannerAdShow = 1;
    FIELDS(Xmas_Triple_Snowflake, Xmas_Over_Time, BannerAdShow)
};
const RemoteValues& RemoteData();

namespace GameContext {

inline bool IsXmasTripleSnowflakesget() { return RemoteData().Xmas_Triple_Snowflake == 1; }
/// The festival's end, and that of its ranking a week later.
Calendar::Moment XmasOverTime();
inline Calendar::Moment RankOverTime() { return XmasOverTime() + std::chrono::days(7); }

} // namespace GameContext
