#include "data/ShopTable.h"

#include "core/Daily.h"
#include "core/Switches.h"
#include "data/ReadTable.h"
#include "data/SavedOf.h"
#include "data/WeaponTable.h"
#include "engine/store/Records.h"

#include <tuple>

template class DataTableBase<ShopProductData, ShopTable>;
template class DataTableBase<ShopSkinData, ShopSkinTable>;
template class DataTableBase<InPurchaseData, InPurchaseTable>;

namespace {

WeaponData* WeaponOf(const ShopProductData& entry) {
    auto id = Numbers::Read<int>(entry.productID);
    return id ? WeaponTable::Instance().GetItem(*id) : nullptr;
}

STORED(std::string, ShopAdCounts, "ShopAdCounts", "");

std::vector<ShopAdRecord> NewCounts() {
    std::vector<ShopAdRecord> counts;
    for (auto& product : InPurchaseTable::Instance().GetAllItem())
        counts.push_back({product.productID, product.dataType == ShopDataType::diamond ? 3 : 4, 0, int(product.cost)});
    return counts;
}

} // namespace

bool ShopProductData::Before(const ShopProductData& one, const ShopProductData& other) {
    auto place = [](const ShopProductData& entry) {
        auto* weapon = WeaponOf(entry);
        bool limited = weapon && weapon->UnlockType == EquipUnlockKind::Christmas;
        return std::tuple(!weapon, !limited, weapon && !limited && weapon->IsUnlock(), weapon ? weapon->Id : entry.id);
    };
    return place(one) < place(other);
}

void ShopTable::OnRowLoaded(ShopProductData& row) {
    if (row.productID.empty()) row.productID = Numbers::Text(row.id);
}

std::vector<ShopProductData*> ShopTable::GetShopDataByType(ShopDataType type) {
    return All([=](auto& row) { return type == ShopDataType::All || row.dataType == type; });
}

std::vector<ShopProductData*> ShopTable::GetSKinByType(ShopDataType type) {
    return All([=](auto& row) { return type == ShopDataType::All || row.skinType == type; });
}

ShopProductData* ShopTable::GetShopDataByProductId(std::string_view productId) {
    return First([=](auto& row) { return row.productID == productId; });
}

Stored<bool>& ShopSkinData::IsOwn() { return Saved<bool, "SkinIsOwn">[id]; }
Stored<Calendar::Moment>& ShopSkinData::tryPlayTime() { return Saved<Calendar::Moment, "SkinTryPlayTime">[id]; }

bool ShopSkinData::IsUnlock() const {
    return productID == Default || Switches::Now().hasUnlockAllItems || Saved<bool, "SkinIsUnlock">[id];
}

void ShopSkinData::SetUnlock(bool unlocked) { Saved<bool, "SkinIsUnlock">[id] = unlocked; }

std::chrono::seconds ShopSkinData::TryLeft() const {
    const auto& lentAt = Saved<Calendar::Moment, "SkinTryPlayTime">[id];
    return Daily::Left(lentAt, std::chrono::minutes(canTry == 1 ? tryTime : 0), Daily::Universal());
}

ShopSkinData* ShopSkinTable::ByProduct(int productID) {
    return First([=](auto& row) { return row.productID == productID; });
}

InPurchaseData* InPurchaseTable::GetItem(std::string_view productId) {
    return First([=](auto& row) { return row.productID == productId; });
}

/// Reads the products and their numbers of videos from the table, since an update may have changed them. Only the
/// videos watched so far come from the saves.
void ShopAdCounter::ReadData() {
    shopAdDatas = NewCounts();
    if (ShopAdCounts->empty()) return;
    const auto counted = Records::Read<std::vector<ShopAdRecord>>(*ShopAdCounts, "videos watched");
    for (auto& old : counted.value_or(std::vector<ShopAdRecord>()))
        if (auto count = std::ranges::find(shopAdDatas, old.productId, &ShopAdRecord::productId);
            count != shopAdDatas.end())
            count->playerAdTimes = std::clamp(old.playerAdTimes, 0, std::max(count->NeedAdTimes - 1, 0));
}

void ShopAdCounter::RecordData() const { ShopAdCounts = Records::Text(shopAdDatas); }

bool ShopAdCounter::AddAdTimes(std::string_view productId) {
    auto count = std::ranges::find(shopAdDatas, productId, &ShopAdRecord::productId);
    if (count == shopAdDatas.end()) return false;
    bool enough = ++count->playerAdTimes >= count->NeedAdTimes;
    if (enough) count->playerAdTimes = 0;
    RecordData();
    return enough;
}

int ShopAdCounter::Watched(std::string_view productId) const {
    const auto count = std::ranges::find(shopAdDatas, productId, &ShopAdRecord::productId);
    return count == shopAdDatas.end() ? 0 : count->playerAdTimes;
}

std::string ShopAdCounter::GetAdTimes(std::string_view productId) const {
    auto count = std::ranges::find(shopAdDatas, productId, &ShopAdRecord::productId);
    if (count == shopAdDatas.end()) return "";
    return count->NeedAdTimes == 1 ? "1" : fmt::format("{}/{}", count->playerAdTimes, count->NeedAdTimes);
}

ShopAdCounter& ShopAdCounter::Instance() {
    static Global<std::unique_ptr<ShopAdCounter>> counter;
    if (!*counter) {
        *counter = std::make_unique<ShopAdCounter>();
        (*counter)->Init();
    }
    return **counter;
}
