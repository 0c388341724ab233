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

/// The player's level, currencies, choices and counters. Everything but the first group is saved.
///
///     PlayerAccount::diamonds += 20;
namespace PlayerAccount {

/// Call this once, as soon as the tables are loaded.
void Init();

inline Value<AccountDefaults> defaults;
inline Value<LevelExpData> levelRow; ///< what the next player level requires
inline Value<bool> hasNewLevel{false};
inline Value<float> experienceGained{0}; ///< what the last run added; the resource bar shows it once

STORED(std::string, name, "Name", [] { return defaults->Name; });

/// Recalculates the experience from the stars and crowns won since the player last levelled up. Raises the player level
/// if the experience is enough.
void CountExperience(int total, int before);
STORED(int, level, "Level", [] { return defaults->Level; });
STORED(float, experience, "Exp", [] { return defaults->Exp; });
STORED(int, experienceNeeded, "NeedUpExp", [] { return levelRow->Exp; });
STORED(int, starsSinceLevelUp, "TotalStar", [] { return defaults->TotalStar; }, CountExperience);
// new players get as many crowns as stars, because the account table has no column for crowns
STORED(int, crownsSinceLevelUp, "TotalCrown", [] { return defaults->TotalStar; }, CountExperience);

STORED(int, stars, "NewStar", 0);                                              ///< each star of a song counts once
STORED(int, starsEver, "newTotalStar", [] { return defaults->newTotalStar; }); ///< counts the stars of every run
STORED(int, starMilestone, "UpstarLevel", 0); ///< the last milestone of `starsEver` that was added to the event log
STORED(int, starTasksDone, "CurrentStarTask", 0);
/// Returns the current star task, 0 to 2, or 3 if there is none.
int StarTask();

STORED(int, diamonds, "Gem", [] { return defaults->Gem; });
STORED(int, diamondsEver, "TotalGem", [] { return defaults->TotalGem; });
STORED(int, reviveCoins, "ResCoin", [] { return defaults->ResCoin; });
STORED(int, reviveCoinsEver, "TotalResCoin", [] { return defaults->TotalResCoin; });
STORED(int, snowflakes, "Snowflakes", 0); ///< collected in this year's festival

STORED(int, ballInUse, "SelectedWeaponId", 4001);
STORED(int, blocksInUse, "SelectedBlockId", 5001);
/// The ornament in each slot, or 0. Slot 0 always holds the plain ball.
STORED_BY_ID(int, ornamentIn, "SelectedSkin", [](int slot) { return slot == 0 ? ShopSkinData::Default : 0; });

STORED(bool, hadBallGift, "WeaponPop", false);
STORED(bool, hadAutumnGift, "HalloweenPop", false);

STORED(int, trapGuide, "SideTrapGuide", 0); ///< 2 once the player no longer needs arrows
STORED(int, ballSide, "PlayerDir", 0);      ///< side of the ball button before a run: 0 for left, 1 for right
STORED(bool, showsOwnPicture, "UserDIYBg", false);
STORED(std::string, ownPicturePath, "DIYBgPath", "");

STORED(std::string, firstStart, "FirstOpenGameTime", ""); ///< a day: 2026-12-31; older versions also saved the time
STORED(int, bonusesToday, "GoBonusNum", 0);               ///< not used yet; reset to 0 every day
STORED(Calendar::Moment, bonusesResetAt, "BonusTime", Calendar::At(2000, 1, 1));
STORED(int, videosRequested, "RewardedShowCount", 0);
STORED(int, starBallsReceived, "SketchRateNum", 0);

STORED(bool, alwaysShowsArrows, "Cheat_Guide", false);

} // namespace PlayerAccount
