#pragma once
#include "core/Values.h"
#include "data/ShopTable.h"
#include "data/SmallTables.h"
#include "engine/time/Calendar.h"

/// What a new player starts with.
struct AccountDefaults {
    std::string Name = "Player";
    int Level = 1;
    float Exp = 0;
    int Gem = 0;
    int TotalGem = 0;
    int TotalStar = 0;
    int newTotalStar = 0;
    int ResCoin = 0;
    int TotalResCoin = 0;
    FIELDS(Name, Level, Exp, Gem, TotalGem, TotalStar, newTotalStar, ResCoin, TotalResCoin)

    int Key() const { return 1; }
};
struct AccountTable final : DataTableBase<AccountDefaults, AccountTable> {
    std::string TableName() const override { return "account"; }
};

/// The player: level, currencies, choices and counters. All but the first group is saved.
///
///     PlayerAccount::Gem += 20;
namespace PlayerAccount {

/// Once, when the tables are there.
void Init();

inline Value<AccountDefaults> Defaults;
inline Value<LevelExpData> expData; ///< what the present level needs
inline Value<bool> HasLevelUp{false};
inline Value<float> AddExp{0}; ///< gained by the last result; the resource bar shows it once

STORED(std::string, Name, "Name", [] { return Defaults->Name; });

/// Stars and crowns count towards the next level, and start from 0 with it.
void Count(int total, int before);
STORED(int, Level, "Level", [] { return Defaults->Level; });
STORED(float, Exp, "Exp", [] { return Defaults->Exp; });
STORED(int, NeedUpExp, "NeedUpExp", [] { return expData->Exp; });
STORED(int, TotalStar, "TotalStar", [] { return Defaults->TotalStar; }, Count);
STORED(int, TotalCrown, "TotalCrown", [] { return Defaults->TotalStar; }, Count);

STORED(int, NewStar, "NewStar", 0); ///< the star count: each star of a song once
STORED(int, newTotalStar, "newTotalStar", [] { return Defaults->newTotalStar; });
STORED(int, UpstarLevel, "UpstarLevel", 0);
STORED(int, CurrentStarTask, "CurrentStarTask", 0);
int StarTask(); ///< that he is at, 0 to 2; 3 when all are done, and where there are none

STORED(int, Gem, "Gem", [] { return Defaults->Gem; }); ///< diamonds
STORED(int, TotalGem, "TotalGem", [] { return Defaults->TotalGem; });
STORED(int, ResCoin, "ResCoin", [] { return Defaults->ResCoin; }); ///< revive coins
STORED(int, TotalResCoin, "TotalResCoin", [] { return Defaults->TotalResCoin; });
STORED(int, Snowflakes, "Snowflakes", 0); ///< of the present festival

STORED(int, SelectedWeaponId, "SelectedWeaponId", 4001);
STORED(int, SelectedBlockId, "SelectedBlockId", 5001);
/// What the ball wears, by slot. The first is always filled: with the ball itself.
STORED_BY_ID(int, SelectedSkin, "SelectedSkin", [](int slot) { return slot == 0 ? ShopSkinData::Default : 0; });

STORED(int, WeaponPop, "WeaponPop", 0);
STORED(int, HalloweenPop, "HalloweenPop", 0);

STORED(int, SideTrapGuide, "SideTrapGuide", 0); ///< 1 while the guide runs, 2 afterwards
STORED(int, PlayerDir, "PlayerDir", 0);
STORED(bool, UserDIYBg, "UserDIYBg", false);
STORED(std::string, DIYBgPath, "DIYBgPath", ""); ///< the player's own background picture

STORED(std::string, FirstOpenGameTime, "FirstOpenGameTime", "");
STORED(int, ShowSettlement, "ShowSettlement", 0);
/// The first four results help a little more than later ones.
inline bool SeesFirstResults() { return ShowSettlement <= 4; }
STORED(int, GoBonusNum, "GoBonusNum", 0); ///< of the day
STORED(Calendar::Moment, BonusTime, "BonusTime", Calendar::At(2000, 1, 1));
STORED(int, RewardedShowCount, "RewardedShowCount", 0);
STORED(int, SketchRateNum, "SketchRateNum", 0);

STORED(int, Cheat_Guide, "Cheat_Guide", 0);

} // namespace PlayerAccount
