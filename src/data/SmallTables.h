#pragma once
#include "data/DataTableBase.h"
#include "data/Reward.h"

/// How easy perfect landings are in a world, and how long its fireworks last.
struct WorldData {
    int Id = 0;
    int PerfectAreaRate = -1;  ///< thousandths of the usual area for perfect landings; -1: the usual one
    int MinFireworkTime = 600; ///< milliseconds until the sparks of a firework fade
    int MaxFireworkTime = 1400;
    FIELDS(Id, PerfectAreaRate, MinFireworkTime, MaxFireworkTime)

    int Key() const { return Id; }
    float PerfectArea() const { return PerfectAreaRate < 0 ? 1 : float(PerfectAreaRate) / 1000; }
};
struct WorldTable final : DataTableBase<WorldData, WorldTable> {
    std::string TableName() const override { return "scenes"; }
};

/// How much experience the next player level takes, and how much each star and crown adds.
struct LevelExpData {
    int Level = 0;
    int Exp = 0;
    float StarToExp = 0;
    float CrownToExp = 0;
    FIELDS(Level, Exp, StarToExp, CrownToExp)

    int Key() const { return Level; }
};
struct LevelExpTable final : DataTableBase<LevelExpData, LevelExpTable> {
    std::string TableName() const override { return "levels"; }
};

struct TipData {
    int ID = 0;
    std::string Tip; ///< key of a text
    FIELDS(ID, Tip)

    int Key() const { return ID; }
};
struct TipTable final : DataTableBase<TipData, TipTable> {
    std::string TableName() const override { return "tips"; }
};

/// The background colours of the home screen while it shows a group of songs (ui/ThemeImage.h).
struct GroupThemeData {
    int GroupId = 0;
    int ThemeId = 0;
    FIELDS(GroupId, ThemeId)

    int Key() const { return GroupId; }
};
struct GroupThemeTable final : DataTableBase<GroupThemeData, GroupThemeTable> {
    std::string TableName() const override { return "themes"; }
};

/// A daily task that players do for snowflakes.
struct TaskData {
    int Id = 0;
    std::string Info; ///< key of a text, in which {0} is the count
    int Type = 0;     ///< 0 share the game, 2 play songs, 6 watch videos
    int TargetCount = 0;
    int RewardNum = 0; ///< snowflakes
    FIELDS(Id, Info, Type, TargetCount, RewardNum)

    int Key() const { return Id; }
};
struct TaskTable final : DataTableBase<TaskData, TaskTable> {
    std::string TableName() const override { return "tasks"; }
};

/// A festival gift. Players get it once they have enough snowflakes, which they keep.
struct XmasGiftData {
    int Id = 0;
    int Type = 0; ///< 0 snowflakes, 1 revive coins, 2 diamonds, 3 a ball
    int WeaponId = 0;
    int Num = 0;
    int IsLimit = 0;        ///< 1: its card says that it is limited
    int TargetCount = 0;    ///< snowflakes that the player needs
    int IsDailyRefresh = 0; ///< 1: players can get it again every day
    int ImgSize = 1;        ///< 2: larger than the others
    FIELDS(Id, Type, WeaponId, Num, IsLimit, TargetCount, IsDailyRefresh, ImgSize)

    int Key() const { return Id; }
    ::Reward ToReward() const {
        constexpr ::Reward::Kind kinds[] = {::Reward::Snowflakes, ::Reward::ReviveCoins, ::Reward::Diamonds,
                                            ::Reward::Ball};
        return {kinds[size_t(std::clamp(Type, 0, 3))], Num, WeaponId};
    }
};
struct XmasGiftTable final : DataTableBase<XmasGiftData, XmasGiftTable> {
    std::string TableName() const override { return "gifts"; }
};

/// One of the gifts from which players choose after their first song.
struct RewardRowData {
    int ID = 0;
    int Reward = 0; ///< 1 a song, 2 a ball, 3 revive coins, 4 diamonds
    int RewardID = 0;
    int Amount = 0;
    FIELDS(ID, Reward, RewardID, Amount)

    int Key() const { return ID; }
    ::Reward ToReward() const {
        constexpr ::Reward::Kind kinds[] = {::Reward::Song, ::Reward::Ball, ::Reward::ReviveCoins, ::Reward::Diamonds};
        return {kinds[size_t(std::clamp(Reward, 1, 4)) - 1], Amount, RewardID};
    }
};
struct RewardTable final : DataTableBase<RewardRowData, RewardTable> {
    std::string TableName() const override { return "rewards"; }
};
