#include "data/PercentTable.h"

#include "data/ReadTable.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"

template class DataTableBase<PercentData, PercentTable>;

namespace {

STORED(std::string, Channel, "Channel", "");
STORED(std::string, ChannelVersion, "ChannelVersion", ""); ///< of the game, when the channel was drawn
STORED(std::string, ChannelShares, "ChannelShares", "");   ///< all channels and their fractions at the last start

} // namespace

std::string PercentTable::GetChannel(std::string_view version) {
    bool isNew = Channel->empty();
    if (!HaveSharesChanged() && !isNew) return Channel;

    if (isNew || *ChannelVersion != version) {
        Draw(&PercentData::Percent);
        if (Channel->empty() && GetAllCount() > 0) Channel = GetAllItem().front().Name;
        ChannelVersion = std::string(version);
    } else if (!First([](auto& row) { return row.Name == *Channel && row.PercentOldUser > 0; })) {
        Draw(&PercentData::PercentOldUser);
    }
    Log::Info("This player's channel is {}", *Channel);
    return Channel;
}

void PercentTable::Choose(int row) {
    if (row >= 1 && row <= GetAllCount()) Channel = GetAllItem()[size_t(row) - 1].Name;
    Log::Info("This player's channel is {}", *Channel);
}

bool PercentTable::HaveSharesChanged() {
    if (std::exchange(compared, true)) return false;
    std::string shares;
    for (auto& row : GetAllItem()) shares += row.Name + Numbers::Text(row.Percent);
    bool changed = *ChannelShares != shares;
    ChannelShares = shares;
    return changed;
}

void PercentTable::Draw(float PercentData::* share) {
    float drawn = Random::Between(0.f, 1.f), sum = 0;
    if (auto* row = First([&](auto& one) { return drawn <= (sum += one.*share); })) Channel = row->Name;
}
