#pragma once
#include "core/Values.h"
#include "data/DataTableBase.h"
#include "data/TableParser.h"
#include "engine/time/Calendar.h"

struct WeaponData;

enum class ShopDataType { SingleWeapon = 0, Emoji = 1, Rare = 2, ComboWeapon = 3, BlockItem = 4, diamond = 7, All = 8 };

/// An item on the shop's pages.
struct ShopProductData {
    ShopDataType dataType = ShopDataType::SingleWeapon;
    ShopDataType skinType = ShopDataType::SingleWeapon; ///< group on the page
    int id = 0;
    std::string productID; ///< id of the ball or block set; same as `id` if the cell is empty
    FIELDS(dataType, skinType, id, productID)

    int Key() const { return id; }
    WeaponData* Ball() const; ///< returns nullptr if it isn't a ball

    /// Not used yet. Sorts festival balls first, then other locked balls, unlocked balls and everything else.
    static bool IsBefore(const ShopProductData& one, const ShopProductData& other);
};

class ShopTable final : public DataTableBase<ShopProductData, ShopTable> {
public:
    std::string TableName() const override { return "shop"; }
    std::vector<ShopProductData*> OfType(ShopDataType type);
    std::vector<ShopProductData*> InGroup(ShopDataType type);
    ShopProductData* FindProduct(std::string_view productId); ///< not used yet

protected:
    void OnRowLoaded(ShopProductData& row) override;
};

/// An ornament that the ball wears.
struct ShopSkinData {
    static constexpr int Default = 8956;

    int id = 0;
    int productID = 0; ///< the id that a `Reward` and `PlayerAccount::ornamentIn` use
    std::string Title; ///< key of a text
    int islimited = 0; ///< 1: its card shows the festival's snowflake
    int cost = 0;      ///< price in diamonds
    int canTry = 0;    ///< 1: players can watch a video to borrow it
    int tryTime = 0;   ///< length of a loan, in minutes
    std::string desc;  ///< key of a text
    int position = 0;  ///< slot in which the ball wears it; slot 0 is for the ball itself
    std::string prefabName;
    FIELDS(id, productID, Title, islimited, cost, canTry, tryTime, desc, position, prefabName)

    int Key() const { return id; }
    bool IsUnlocked() const;
    void SetUnlocked(bool isUnlocked = true) const;
    Stored<Calendar::Moment>& lentAt() const;
    std::chrono::seconds LoanLeft() const; ///< returns 0 unless it is on loan
};

class ShopSkinTable final : public DataTableBase<ShopSkinData, ShopSkinTable> {
public:
    std::string TableName() const override { return "skins"; }
    ShopSkinData* FindProduct(int productID);
};

/// Diamonds or revive coins that players get for watching videos.
struct InPurchaseData {
    int id = 0;
    ShopDataType dataType = ShopDataType::diamond; ///< `diamond`, or `SingleWeapon` for revive coins
    std::string productID;
    float cost = 0;         ///< how many videos it takes
    float originalCost = 0; ///< if it is higher than `cost`, the card is marked as hot
    int amount = 0;
    int isHot = 0; ///< 1: the card is marked as hot
    FIELDS(id, dataType, productID, cost, originalCost, amount, isHot)

    int Key() const { return id; }
};

class InPurchaseTable final : public DataTableBase<InPurchaseData, InPurchaseTable> {
public:
    std::string TableName() const override { return "purchases"; }
    InPurchaseData* Find(std::string_view productId);
};

/// How many videos the player has watched for one product.
struct ShopAdRecord {
    std::string productId;
    int shoptype = 0; ///< 3: diamonds, 4: revive coins
    int playerAdTimes = 0;
    int NeedAdTimes = 0;
    FIELDS(productId, shoptype, playerAdTimes, NeedAdTimes)
};

/// Counts the videos that the player watches for diamonds and revive coins.
class ShopAdCounter {
public:
    static ShopAdCounter& Instance();

    void Load();
    void Save() const;
    bool CountVideo(std::string_view productId); ///< returns true if no more videos are needed
    int VideosWatched(std::string_view productId) const;
    std::string Progress(std::string_view productId) const; ///< such as "1/4", or "1" if one video is enough

    std::vector<ShopAdRecord> counts;
};
