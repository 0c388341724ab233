/*
 * Finds rows in the shop, ornament and purchase tables, and counts the videos watched towards each
 * purchase. Unlocks and loans of ornaments aren't part of the rows but are saved under the
 * ornament's `id`. The video counter takes its products from the purchase table, fills in the
 * watched counts from a single saved text, and writes the whole list back after each counted
 * video.
 */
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

STORED(std::string, savedCounts, "ShopAdCounts", "");

std::vector<ShopAdRecord> NewCounts() {
    std::vector<ShopAdRecord> counts;
    for (auto& product : InPurchaseTable::Instance().Rows())
        counts.push_back({product.productID, product.dataType == ShopDataType::diamond ? 3 : 4, 0, int(product.cost)});
    return counts;
}

} // namespace

WeaponData* ShopProductData::Ball() const {
    return WeaponTable::Instance().Find(Numbers::Read<int>(productID).value_or(0));
}

bool ShopProductData::IsBefore(const ShopProductData& one, const ShopProductData& other) {
    auto sortKey = [](const ShopProductData& entry) {
        auto* weapon = entry.Ball();
        bool isLimited = weapon && weapon->UnlockType == EquipUnlockKind::Christmas;
        // False sorts before true, so the tests that should come first are negated. A festival
        // ball gives (false, false, false), a locked ball (false, true, false), an unlocked one
        // (false, true, true) and anything else (true, true, false). Festival balls stay together
        // whether unlocked or not; the id settles ties.
        return std::tuple(!weapon, !isLimited, weapon && !isLimited && weapon->IsUnlocked(),
                          weapon ? weapon->Id : entry.id);
    };
    return sortKey(one) < sortKey(other);
}

void ShopTable::OnRowLoaded(ShopProductData& row) {
    // Lets lookups by `productID` work for rows that leave the cell empty: id 4001 becomes "4001".
    if (row.productID.empty()) row.productID = Numbers::Text(row.id);
}

std::vector<ShopProductData*> ShopTable::OfType(ShopDataType type) {
    return All([=](auto& row) { return type == ShopDataType::All || row.dataType == type; });
}

std::vector<ShopProductData*> ShopTable::InGroup(ShopDataType type) {
    return All([=](auto& row) { return type == ShopDataType::All || row.skinType == type; });
}

ShopProductData* ShopTable::FindProduct(std::string_view productId) {
    return First([=](auto& row) { return row.productID == productId; });
}

Stored<Calendar::Moment>& ShopSkinData::lentAt() const { return Saved<Calendar::Moment, "SkinTryPlayTime">[id]; }

bool ShopSkinData::IsUnlocked() const {
    // The plain ball is recognised by `productID`, but the saves use `id`. The switch overrides
    // the saves without changing them.
    return productID == Default || Switches::Now().hasUnlockAllItems || Saved<bool, "SkinIsUnlock">[id];
}

void ShopSkinData::SetUnlocked(bool isUnlocked) const { Saved<bool, "SkinIsUnlock">[id] = isUnlocked; }

std::chrono::seconds ShopSkinData::LoanLeft() const {
    // Unless `canTry` is 1, the loan lasts 0 minutes, whatever `tryTime` says.
    return Daily::TimeLeft(lentAt(), std::chrono::minutes(canTry == 1 ? tryTime : 0), Daily::UniversalNow());
}

ShopSkinData* ShopSkinTable::FindProduct(int productID) {
    return First([=](auto& row) { return row.productID == productID; });
}

InPurchaseData* InPurchaseTable::Find(std::string_view productId) {
    return First([=](auto& row) { return row.productID == productId; });
}

/// Reads from the table how many videos each product needs, since an update may have changed this. Only the videos
/// watched so far come from the saves.
void ShopAdCounter::Load() {
    counts = NewCounts();
    if (savedCounts->empty()) return;
    const auto counted = Records::Read<std::vector<ShopAdRecord>>(*savedCounts, "videos watched");
    // Products that have left the table are dropped. A count stays below the number needed: 3
    // watched becomes 1 if an update now asks for 2, so one more video completes it. The inner max
    // keeps the upper bound from falling below 0.
    for (auto& old : counted.value_or(std::vector<ShopAdRecord>()))
        if (auto count = std::ranges::find(counts, old.productId, &ShopAdRecord::productId); count != counts.end())
            count->playerAdTimes = std::clamp(old.playerAdTimes, 0, std::max(count->NeedAdTimes - 1, 0));
}

void ShopAdCounter::Save() const { savedCounts = Records::Text(counts); }

bool ShopAdCounter::CountVideo(std::string_view productId) {
    auto count = std::ranges::find(counts, productId, &ShopAdRecord::productId);
    if (count == counts.end()) return false;
    bool isComplete = ++count->playerAdTimes >= count->NeedAdTimes;
    // Starts the next round before saving. If 2 videos are needed, the first call saves 1 and
    // returns false, and the second saves 0 and returns true.
    if (isComplete) count->playerAdTimes = 0;
    Save();
    return isComplete;
}

int ShopAdCounter::VideosWatched(std::string_view productId) const {
    const auto count = std::ranges::find(counts, productId, &ShopAdRecord::productId);
    return count == counts.end() ? 0 : count->playerAdTimes;
}

std::string ShopAdCounter::Progress(std::string_view productId) const {
    auto count = std::ranges::find(counts, productId, &ShopAdRecord::productId);
    if (count == counts.end()) return "";
    return count->NeedAdTimes == 1 ? "1" : fmt::format("{}/{}", count->playerAdTimes, count->NeedAdTimes);
}

ShopAdCounter& ShopAdCounter::Instance() {
    static Global<std::unique_ptr<ShopAdCounter>> counter;
    // The purchase table is read on the first call. If it is reloaded later, the counts only
    // follow once Load runs again.
    if (!*counter) {
        *counter = std::make_unique<ShopAdCounter>();
        (*counter)->Load();
    }
    return **counter;
}
