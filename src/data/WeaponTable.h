#pragma once
#include "core/Values.h"
#include "data/DataTableBase.h"
#include "data/TableParser.h"
#include "engine/time/Calendar.h"

/// How players unlock a ball or block set, and what the column `UnlockNum` holds for it.
enum class EquipUnlockKind {
    Free = 0,
    Diamonds = 1,          ///< UnlockNum: price
    RewardedAd = 2,        ///< UnlockNum: videos
    Vip = 3,               ///< players can't get it
    Christmas = 5,         ///< a festival gift; UnlockNum: price at other times
    AdTrial = 6,           ///< UnlockNum: videos; players borrow it after each one, and own it after the last
    DiamondsOrAdTrial = 7, ///< UnlockNum: price and videos
    Level = 8,             ///< UnlockNum: player level
};

/// What balls and block sets have in common: how the shop shows them, and how players get them.
struct EquipData {
    int Id = 0;
    std::string Name; ///< key of its name
    std::string Info; ///< name of its model; for balls, `info_` and this name are the key of the description
    EquipUnlockKind UnlockType = EquipUnlockKind::Free;
    std::string UnlockNum;
    std::string BuffList;      ///< id of its buff, if it has one
    std::string HitSounds;     ///< sounds of its landings
    int TryDuration = 0;       ///< length of a loan, in minutes
    int IsNeedShowTryTips = 0; ///< 1: home offers to lend it
    int IsNew = 0;             ///< 1: the newest ball, 2: the next one …; 0: not new
    int GunType = 0;           ///< page that sells this ball as a surprise, counted from 0
    FIELDS(Id, Name, Info, UnlockType, UnlockNum, BuffList, HitSounds, TryDuration, IsNeedShowTryTips, IsNew, GunType)

    int Key() const { return Id; }
    int UnlockNumber(size_t i) const { return ListCell::NumberAt(UnlockNum, i); }
    std::vector<std::string> LandingSounds() const { return ListCell::Texts(HitSounds); }
    bool HasBuff() const { return !BuffList.empty(); }

    // the player's progress, which isn't part of the row
    Stored<int>& videosWatched() const;
    Stored<Calendar::Moment>& lentAt() const;
    std::chrono::seconds LoanLeft() const; ///< returns 0 unless it is on loan
    bool IsOnLoan() const { return LoanLeft().count() > 0; }
    /// Counts a video that the player watched for this item, and starts a loan if the item can be lent. Returns true if
    /// no more videos are needed.
    bool CountVideo() const;
};

struct WeaponData : EquipData {
    static constexpr int Default = 4001;

    std::string SkinRank; ///< S, A or B
    int Weight = 0;       ///< chance of being drawn as a surprise, compared with other balls; 0: never
    int SpecialNum = 0;   ///< how many stars players need for it
    int QuestionMark = 0; ///< 1: hidden until players find it on the road
    FIELDS_OF(EquipData, SkinRank, Weight, SpecialNum, QuestionMark)

    bool IsUnlocked() const;
    void SetUnlocked(bool isUnlocked = true) const;
    bool IsHidden() const;
    void SetHidden(bool isHidden) const;
    const std::string& Model() const { return Info; }
};

struct BlockData : EquipData {
    static constexpr int Default = 5001;

    FIELDS_OF(EquipData)

    bool IsUnlocked() const;
    void SetUnlocked(bool isUnlocked = true) const;
};

class WeaponTable final : public DataTableBase<WeaponData, WeaponTable> {
public:
    std::string TableName() const override { return "weapons"; }

    int NextOwned(int id); ///< returns the next ball that the player owns, or the default one
    WeaponData* NextLocked();
    WeaponData* NextForSongList(); ///< returns the first locked ball that a player level unlocks
    WeaponData* NextHidden();      ///< returns the next ball to hide on the road

    // balls of a rank (S, A or B) that the player doesn't own yet
    WeaponData* FirstLocked(std::string_view rank, const std::vector<int>& except = {});
    std::vector<WeaponData*> AllLocked(std::string_view rank, size_t maxCount); ///< not used yet

protected:
    void OnRowLoaded(WeaponData& row) override;
};

class BlockTable final : public DataTableBase<BlockData, BlockTable> {
public:
    std::string TableName() const override { return "blocks"; }

    BlockData* FirstForDiamonds(); ///< returns the first block set that costs diamonds, or nullptr
};
