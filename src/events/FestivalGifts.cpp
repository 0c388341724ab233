#include "events/FestivalGifts.h"

#include "content/Collection.h"
#include "content/Festival.h"
#include "content/Rewards.h"
#include "core/Daily.h"
#include "data/PlayerAccount.h"
#include "data/SavedOf.h"
#include "services/EventLog.h"

namespace {

Stored<int>& Received(const XmasGiftData& gift) { return Saved<int, "XmasGiftReceived">[gift.Id]; }
Stored<Calendar::Moment>& ReceivedTime(const XmasGiftData& gift) {
    return Saved<Calendar::Moment, "XmasGiftReceivedTime">[gift.Id];
}

} // namespace

void FestivalGifts::ResetForNewFestival() {
    if (!Festival::IsOn() || !Festival::IsNew()) return;
    const bool wasSaved = Festival::lastFestival != Daily::never;
    const bool wasAhead = *Festival::lastFestival > Festival::Begin(); // the clock has been set back by a year
    Festival::lastFestival = Festival::Begin();
    // older versions didn't save the date, so these snowflakes may be from this festival
    if (!wasSaved || wasAhead) return;
    PlayerAccount::snowflakes = 0;
    for (auto& gift : XmasGiftTable::Instance().Rows())
        if (gift.ToReward().kind != Reward::Ball) Received(gift) = 0;
}

/// Gifts that were earned can still be taken after the festival, except snowflakes.
bool FestivalGifts::IsLit(const XmasGiftData& gift) {
    return PlayerAccount::snowflakes >= gift.TargetCount &&
           (Festival::IsOn() || gift.ToReward().kind != Reward::Snowflakes);
}

bool FestivalGifts::IsReceived(const XmasGiftData& gift) {
    const bool canRepeat = gift.IsDailyRefresh == 1 && Daily::IsNewerDay(Calendar::Now(), ReceivedTime(gift));
    return Received(gift) == 1 && !canRepeat;
}

bool FestivalGifts::Receive(const XmasGiftData& gift) {
    if (!IsLit(gift) || IsReceived(gift)) return false;
    // these two come first, because giving the reward writes all saves to the disk
    Received(gift) = 1;
    ReceivedTime(gift) = Calendar::Now();
    const Reward reward = gift.ToReward();
    reward.kind == Reward::Ball ? Collection::Take(reward) : Rewards::Give(reward);
    EventLog::Add(fmt::format("xmas_btn_gift_{}", gift.Id));
    Changed();
    return true;
}

bool FestivalGifts::HasGift() {
    return XmasGiftTable::Instance().First([](auto& gift) { return IsLit(gift) && !IsReceived(gift); });
}

int FestivalGifts::SnowflakesForNext() {
    int next = 0;
    for (auto& gift : XmasGiftTable::Instance().Rows())
        if (!IsLit(gift) && (next == 0 || gift.TargetCount < next)) next = gift.TargetCount;
    return next;
}
