#pragma once
#include "core/Values.h"
#include "data/DataTableBase.h"

enum class BuffEffectType { Score_Rate = 0, Other = 999 };
enum class BuffLifeType { Forever, Count, Duration };

/// What a ball does beside looking good. Videos raise it level by level.
struct BuffData {
    int Id = 0;
    std::string Name;
    std::string Info;
    int MaxLevel = 0;
    std::string LevelValue; ///< a number for each level, separated by commas
    std::string LevelInfo;  ///< a text's key for each level
    int TriggerType = 0;
    BuffEffectType EffectType = BuffEffectType::Other;
    BuffLifeType LifeType = BuffLifeType::Forever;
    int EffectData = 0; ///< thousandths
    int LifeCount = 0;  ///< uses, or thousandths of a second
    FIELDS(Id, Name, Info, MaxLevel, LevelValue, LevelInfo, TriggerType, EffectType, LifeType, EffectData, LifeCount)

    int Key() const { return Id; }
    std::vector<std::string> GetLevelValue() const;
    std::vector<std::string> GetLevelInfo() const;
    int GetLevelValueByLevel(int level) const; ///< 0 for a level that it does not have
    std::string Text() const;                  ///< what it does at the player's level

    Stored<int>& GetCurrentLevel() const; ///< the player's, from 1
    bool IsMaxLevel() const { return GetCurrentLevel() >= MaxLevel; }
    bool BuffUpLevel() const; ///< false when it cannot rise any further
};

struct BuffTable final : DataTableBase<BuffData, BuffTable> {
    std::string TableName() const override { return "buffs"; }
    const BuffData* Of(std::string_view BuffList); ///< the one that a ball names, if any
};
