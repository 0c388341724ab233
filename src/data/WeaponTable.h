#pragma once
#include "core/Values.h"
#include "data/DataTableBase.h"
#include "data/TableParser.h"
#include "engine/time/Calendar.h"

enum class EquipUnlockKind {
    Free = 0,
    Diamonds = 1,          ///< UnlockNum: price
    RewardedAd = 2,        ///< UnlockNum: videos
    Vip = 3,               ///< never
    Christmas = 5,         ///< a festival gift; price at other times
    AdTrial = 6,           ///< videos that each lend it, and together make it the player's
    DiamondsOrAdTrial = 7, ///< price, videos
    Level = 8,             ///< level of the player
};

/// What balls and blocks have in common: how they look in the shop, and how the player comes by them.
struct EquipData {
    int Id = 0;
    std::string Name; ///< key of its name
    std::string Info; ///< its model; `info_` in front gives the key of its description
    std::string IconStr;
    EquipUnlockKind UnlockType = EquipUnlockKind::Free;
    std::string UnlockNum;
    std::string BuffList;  ///< the buff that it brings, if any
    std::string HitSounds; ///< of its landings
    int TryDuration = 0;   ///< minutes that a video lends it
    int IsNeedShowTryTips = 0;
    int IsNew = 0; ///< place among the offers; 0 has none
    int GunType = 0;
    int ShowType = 0;
    FIELDS(Id, Name, Info, IconStr, UnlockType, UnlockNum, BuffList, HitSounds, TryDuration, IsNeedShowTryTips, IsNew,
           GunType, ShowType)

    int Key() const { return Id; }
    int GetUnlockNum(size_t i) const { return ArrayFieldParser::Price(UnlockNum, i); }
    std::vector<std::string> GetHitSounds() const { return ArrayFieldParser::StringArray(HitSounds); }
    bool ExistBuff() const { return !BuffList.empty(); }

    // the player's progress towards it
    int TryTimes() const;
    Stored<int>& TryTimes();
    Stored<Calendar::Moment>& LastTryDateTime();
    std::chrono::seconds TryLeft() const; ///< 0: it is not lent
    bool IsTrying() const { return TryLeft().count() > 0; }
    /// A video was watched for it, which lends it for a while. True with the last one that makes it the player's.
    bool AddTry();
};

struct WeaponData : EquipData {
    static constexpr int Default = 4001;

    std::string SkinRank; ///< S, A or B
    int Weight = 0;       ///< chance to come as a surprise; 0 never does
    int SpecialNum = 0;   ///< new stars that earn it
    int QuestionMark = 0; ///< hidden until it is found
    FIELDS_OF(EquipData, SkinRank, Weight, SpecialNum, QuestionMark)

    bool IsUnlock() const;
    void SetUnlock(bool unlocked = true);
    bool isQuestionMark() const;
    void SetQuestionMark(bool hidden);
    const std::string& Model() const { return Info; }
};

struct BlockData : EquipData {
    static constexpr int Default = 5001;

    FIELDS_OF(EquipData)

    bool IsUnlock() const;
    void SetUnlock(bool unlocked = true);
};

/// The balls.
class WeaponTable final : public DataTableBase<WeaponData, WeaponTable> {
public:
    std::string TableName() const override { return "weapons"; }

    int NextOwned(int id); ///< the next one that the player owns, or the default
    WeaponData* NextLocked();
    WeaponData* GetInsertWeapon(); ///< one that a level brings, to stand among the songs
    WeaponData* NextHidden();

    // balls of a rank that the player does not own yet
    WeaponData* GetSTypeItem(const std::vector<int>& except = {}) { return FirstLocked("S", except); }
    WeaponData* GetATypeItem(const std::vector<int>& except = {}) { return FirstLocked("A", except); }
    WeaponData* GetBTypeItem(const std::vector<int>& except = {}) { return FirstLocked("B", except); }
    std::vector<WeaponData*> GetAnyTypeItem(size_t count, std::string_view rank);
    bool STypeSkinAllUnlock() { return !GetSTypeItem(); }

protected:
    void OnRowLoaded(WeaponData& row) override;

private:
    WeaponData* FirstLocked(std::string_view rank, const std::vector<int>& except);
};

/// Looks of the blocks on the road.
class BlockTable final : public DataTableBase<BlockData, BlockTable> {
public:
    std::string TableName() const override { return "blocks"; }
    BlockData* GetInsertWeapon();
};
