/*
 * Gives out rewards along two paths: items are unlocked in their tables, while countable kinds are
 * added to balances in the player's account. A purchase chains the steps: it pays, marks a bought
 * song, and then gives the item, whose flush saves the whole purchase at once.
 */
#include "content/Rewards.h"

#include "content/Festival.h"
#include "core/Counters.h"
#include "core/Messages.h"
#include "data/PlayerAccount.h"
#include "data/SongRecord.h"
#include "data/SongTable.h"
#include "data/WeaponTable.h"
#include "engine/store/Store.h"

namespace {

// `ever` stays null for snowflakes, which have no lifetime total, so check it before use.
struct Purse {
    Stored<int>* now;
    Stored<int>* ever = nullptr; ///< everything that the player has ever received
};

// Throws for kinds that are unlocked rather than counted, so `Pay` and `Collect` must not be
// called with a ball or a song.
Purse PurseOf(Reward::Kind kind) {
    switch (kind) {
    case Reward::Diamonds: return {&PlayerAccount::diamonds, &PlayerAccount::diamondsEver};
    case Reward::ReviveCoins: return {&PlayerAccount::reviveCoins, &PlayerAccount::reviveCoinsEver};
    case Reward::Snowflakes: return {&PlayerAccount::snowflakes};
    default: throw std::invalid_argument("only diamonds, revive coins and snowflakes can be counted");
    }
}

template <class Row>
void Unlock(Row* row) {
    if (row) row->SetUnlocked();
}

} // namespace

void Rewards::Give(const Reward& reward) {
    switch (reward.kind) {
    case Reward::Ball: Unlock(WeaponTable::Instance().Find(reward.id)); break;
    case Reward::Blocks: Unlock(BlockTable::Instance().Find(reward.id)); break;
    case Reward::Ornament: Unlock(ShopSkinTable::Instance().FindProduct(reward.id)); break;
    case Reward::Song:
        if (auto* song = SongTable::Instance().FindListed(reward.id)) song->SetUnlocked();
        break;
    default: Collect(reward.kind, reward.amount);
    }
    Store::Flush();
    // This comparison relies on the order of the enum: countable kinds must stay below `Ball`, and
    // kinds shown in the shop must not.
    if (reward.kind == Reward::Song)
        Messages::UnlockSongUI();
    else if (reward.kind >= Reward::Ball)
        Messages::UpdateShop();
}

void Rewards::Collect(Reward::Kind kind, int count) {
    if (kind == Reward::Snowflakes && !Festival::IsOn()) return;
    const Purse purse = PurseOf(kind);
    *purse.now += count;
    // Payments lower only `now`, so spending leaves this total as it is.
    if (purse.ever) *purse.ever += count;
}

bool Rewards::Pay(Reward::Kind kind, int count) {
    auto& purse = *PurseOf(kind).now;
    // A price equal to the balance is accepted: paying 50 out of 50 leaves 0.
    if (purse < count) return false;
    purse -= count;
    Messages::UpdateResource();
    return true;
}

bool Rewards::Buy(const Reward& item, int price) {
    if (!Pay(Reward::Diamonds, price)) return false;
    // The mark and the counter must change before `Give`, because its flush saves them together
    // with the payment.
    if (auto* song = item.kind == Reward::Song ? SongTable::Instance().FindListed(item.id) : nullptr) {
        RecordOf(*song).wasBought = true;
        ++Counters::songsBought;
    }
    Give(item);
    return true;
}
