#pragma once
#include "core/Values.h"
#include "data/DataTableBase.h"

enum class BuffEffectType { Score_Rate = 0, Other = 999 };
enum class BuffLifeType { Forever, Count, Duration };

/// An advantage that a ball gives the player. Watching videos raises its level.
struct BuffData {
    int Id = 0;
    int MaxLevel = 0;
    std::string LevelValue; ///< a number for each level, separated by commas
    std::string LevelInfo;  ///< the key of a text for each level, separated by commas
    int TriggerType = 0;    ///< 0: perfect landings
    BuffEffectType EffectType = BuffEffectType::Other;
    BuffLifeType LifeType = BuffLifeType::Forever;
    int EffectData = 0; ///< factor for the points of perfect landings, in thousandths
    int LifeCount = 0;  ///< how many perfect landings it applies to, if `LifeType` is Count
    FIELDS(Id, MaxLevel, LevelValue, LevelInfo, TriggerType, EffectType, LifeType, EffectData, LifeCount)

    int Key() const { return Id; }
    std::vector<std::string> Values() const;
    std::vector<std::string> Texts() const;
    int ValueAt(int level) const;    ///< returns 0 if there is no such level
    std::string Description() const; ///< returns the text for its current level

    Stored<int>& level() const; ///< counts from 1
    bool IsAtMaxLevel() const { return level() >= MaxLevel; }
    void RaiseLevel() const; ///< does nothing at the highest level
};

struct BuffTable final : DataTableBase<BuffData, BuffTable> {
    std::string TableName() const override { return "buffs"; }
    const BuffData* OfBall(std::string_view buffList); ///< returns nullptr for an empty `BuffList`
};
