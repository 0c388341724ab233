#pragma once
#include "core/Values.h"
#include "data/DataTableBase.h"
#include "data/TableParser.h"
#include "engine/time/Calendar.h"

enum class ShopDataType { SingleWeapon = 0, Emoji = 1, Rare = 2, ComboWeapon = 3, BlockItem = 4, diamond = 7, All = 8 };

/// An entry of the shop.
struct ShopProductData {
    ShopDataType dataType = ShopDataType::SingleWeapon;
    ShopDataType skinType = ShopDataType::SingleWeapon; ///< its group on the page
    int id = 0;
    std::string productID; ///< the ball or block that it sells; its own id unless the table says otherwise
    FIELDS(dataType, skinType, id, productID)

    int Key() const { return id; }

    /// Order of display: limited ones first, then what the player does not own yet.
    static bool Before(const ShopProductData& one, const ShopProductData& other);
};

class ShopTable final : public DataTableBase<ShopProductData, ShopTable> {
public:
    std::string TableName() const override { return "shop"; }
    std::vector<ShopProductData*> GetShopDataByType(ShopDataType type);
    std::vector<ShopProductData*> GetSKinByType(ShopDataType type);
    ShopProductData* GetShopDataByProductId(std::string_view productId);

protected:
    void OnRowLoaded(ShopProductData& row) override;
};

/// An ornament that the ball wears.
struct ShopSkinData {
    static constexpr int Default = 8956;

    int id = 0;
    int productID = 0;
    std::string Title; ///< a text's key
    std::string imageName;
    int islimited = 0;
    int cost = 0; ///< diamonds
    int canTry = 0;
    int tryTime = 0;  ///< minutes
    std::string desc; ///< a text's key
    int position = 0; ///< slot in which it is worn; the first one holds the ball itself
    std::string prefabName;
    FIELDS(id, productID, Title, imageName, islimited, cost, canTry, tryTime, desc, position, prefabName)

    int Key() const { return id; }
    bool IsUnlock() const;
    void SetUnlock(bool unlocked = true);
    Stored<bool>& IsOwn();
    Stored<Calendar::Moment>& tryPlayTime();
    std::chrono::seconds TryLeft() const; ///< 0: it is not lent
};

class ShopSkinTable final : public DataTableBase<ShopSkinData, ShopSkinTable> {
public:
    std::string TableName() const override { return "skins"; }
    ShopSkinData* ByProduct(int productID);
};

/// Diamonds or revive coins that videos add up to.
struct InPurchaseData {
    int id = 0;
    ShopDataType dataType = ShopDataType::diamond; ///< SingleWeapon: revive coins
    std::string productID;
    std::string imageName;
    float cost = 0; ///< videos
    float originalCost = 0;
    int amount = 0;
    std::string descText; ///< a text's key
    int isHot = 0;
    FIELDS(id, dataType, productID, imageName, cost, originalCost, amount, descText, isHot)

    int Key() const { return id; }
};

class InPurchaseTable final : public DataTableBase<InPurchaseData, InPurchaseTable> {
public:
    std::string TableName() const override { return "purchases"; }
    InPurchaseData* GetItem(std::string_view productId);
};

/// Videos watched towards one product.
struct ShopAdRecord {
    std::string productId;
    int shoptype = 0;
    int playerAdTimes = 0;
    int NeedAdTimes = 0;
    FIELDS(productId, shoptype, playerAdTimes, NeedAdTimes)
};

/// Counts the videos that the player watches towards diamonds and revive coins.
class ShopAdCounter {
public:
    static ShopAdCounter& Instance();

    void Init() { ReadData(); }
    void ReadData();
    void RecordData() const;
    bool AddAdTimes(std::string_view productId);              ///< true when the product is to be given now
    int Watched(std::string_view productId) const;            ///< of those that it takes
    std::string GetAdTimes(std::string_view productId) const; ///< "1/4", or "1" where one is enough

    std::vector<ShopAdRecord> shopAdDatas;
};
