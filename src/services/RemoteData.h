#pragma once
#include "engine/base/Fields.h"
#include "engine/time/Calendar.h"

#include <string>

/// Values that could be tuned after the game has gone out. Nobody is asked for them: these hold, unless a file
/// remote.json in the player's folder says otherwise.
struct RemoteValues {
    int Ad_Show_PlayTime = 0;
    int Ad_Show_PlayCount = 0;
    int Ad_Show_SwitchTab = 0;
    int Ad_Show_BackMain = 0;
    int Ad_Show_FirstAdiCount = 0;
    int Xmas_Triple_Snowflake = 0;
    std::string Xmas_Over_Time = "2024_12_26_23_59_59";
    std::string Revive_Text;
    int BannerAdShow = 1;
    FIELDS(Ad_Show_PlayTime, Ad_Show_PlayCount, Ad_Show_SwitchTab, Ad_Show_BackMain, Ad_Show_FirstAdiCount,
           Xmas_Triple_Snowflake, Xmas_Over_Time, Revive_Text, BannerAdShow)
};
const RemoteValues& RemoteData();

namespace GameContext {

inline int ShowAdOnSwitchTab() { return RemoteData().Ad_Show_SwitchTab; }
inline int ShowAdOnBackMain() { return RemoteData().Ad_Show_BackMain; }
inline bool IsXmasTripleSnowflakesget() { return RemoteData().Xmas_Triple_Snowflake == 1; }
/// The festival's end, and that of its ranking a week later.
Calendar::Moment XmasOverTime();
inline Calendar::Moment RankOverTime() { return XmasOverTime() + std::chrono::days(7); }

} // namespace GameContext
