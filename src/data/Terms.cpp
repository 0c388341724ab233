/*
 * Translates the unlock data of songs, balls, block sets and ornaments into Terms, and compares
 * these with what the player has. The TermsOf functions set what an item asks for and leave other
 * fields at 0 or false, which ask for nothing. WayTo and HasEarned can then treat all items alike.
 */
#include "data/Terms.h"

#include "data/ShopTable.h"
#include "data/SmallTables.h"
#include "data/SongTable.h"
#include "data/WeaponTable.h"

bool PlayerNow::HasEarned(const Terms& terms) const {
    // During the festival, snowflakes replace the price: at 30 snowflakes and a price of 500, a
    // player with 30 has earned it. At other times the price rules this out below.
    if (terms.snowflakes > 0 && isFestival) return snowflakes >= terms.snowflakes;
    const bool asksForMore = terms.price > 0 || terms.videos > 0 || terms.canBorrow || terms.isUnavailable;
    return !asksForMore && level >= terms.level && crowns >= terms.crowns;
}

// The order of the checks decides. Festival comes before the price because festival items have
// both.
Way WayTo(const Terms& terms, const PlayerNow& player) {
    if (terms.isUnavailable) return Way::None;
    if (player.HasEarned(terms)) return Way::Take;
    if (terms.snowflakes > 0 && player.isFestival) return Way::Festival;
    if (terms.price > 0) return terms.canBorrow ? Way::BuyOrBorrow : Way::Buy;
    if (terms.canBorrow) return Way::Borrow;
    return terms.videos > 0 ? Way::Watch : Way::Wait;
}

Terms TermsOf(const SongData& song) {
    const int first = song.UnlockNumber(0);
    switch (song.UnlockType) {
    case SongUnlockType::OPEN: return {.level = first};
    case SongUnlockType::Always: return {};
    case SongUnlockType::DIAMOND:
    case SongUnlockType::Gold: return {.price = first};
    case SongUnlockType::Try: return {.price = first, .canBorrow = true};
    case SongUnlockType::Activity: return {.price = first, .snowflakes = song.EventUnlockNum};
    // If the second number is missing, UnlockNumber returns the largest int, so the song stays
    // locked.
    case SongUnlockType::Crowns: return {.level = first, .crowns = song.UnlockNumber(1)};
    case SongUnlockType::ADUnlock: return {.videos = 1};
    }
    // Reached for numbers without an enumerator, such as 4.
    return {.isUnavailable = true};
}

Terms TermsBelowResult(const SongData& song, bool isFestival) {
    using enum SongUnlockType;
    const auto kind = song.UnlockType;
    // During the festival, a video only lends a festival song.
    const bool isPermanent = kind == ADUnlock || kind == DIAMOND || (kind == Activity && !isFestival);
    return isPermanent ? Terms{.videos = 1} : Terms{.canBorrow = true};
}

/// Returns how many snowflakes players need for this ball or block set during the festival, or 0 if it isn't a festival
/// gift.
static int SnowflakesFor(const EquipData& item) {
    const auto* gift = XmasGiftTable::Instance().First([&](auto& one) { return one.ToReward().id == item.Id; });
    return gift ? gift->TargetCount : 0;
}

Terms TermsOf(const EquipData& item) {
    const int first = item.UnlockNumber(0);
    switch (item.UnlockType) {
    case EquipUnlockKind::Free: return {};
    case EquipUnlockKind::Diamonds: return {.price = first};
    case EquipUnlockKind::RewardedAd: return {.videos = first};
    case EquipUnlockKind::Vip: break;
    // If the item is no gift, snowflakes are 0 and only the price remains.
    case EquipUnlockKind::Christmas: return {.price = first, .snowflakes = SnowflakesFor(item)};
    // WayTo checks `canBorrow` before `videos`, so this gives Borrow, while CountVideo still
    // compares its count with `videos`.
    case EquipUnlockKind::AdTrial: return {.videos = first, .canBorrow = true, .minutes = item.TryDuration};
    case EquipUnlockKind::DiamondsOrAdTrial:
        return {.price = first, .videos = item.UnlockNumber(1), .canBorrow = true, .minutes = item.TryDuration};
    case EquipUnlockKind::Level: return {.level = first};
    }
    return {.isUnavailable = true};
}

Terms TermsOf(const ShopSkinData& ornament) {
    const bool canBorrow = ornament.canTry == 1;
    return {.price = ornament.cost, .canBorrow = canBorrow, .minutes = canBorrow ? ornament.tryTime : 0};
}
