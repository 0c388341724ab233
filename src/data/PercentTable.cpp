/*
 * Assigns the player to a channel and keeps that choice between starts. It is reconsidered only
 * when the saved shares differ from the table's, and then the game's version decides which column
 * of fractions the draw uses.
 */
#include "data/PercentTable.h"

#include "data/ReadTable.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"

template class DataTableBase<PercentData, PercentTable>;

namespace {

STORED(std::string, channel, "Channel", "");
STORED(std::string, channelVersion, "ChannelVersion", ""); ///< version of the game that chose the channel
STORED(std::string, channelShares, "ChannelShares", "");   ///< names and fractions of all channels at the last start

} // namespace

std::string PercentTable::GetChannel(std::string_view version) {
    // The shares are saved for new players too, otherwise their next start would look like a
    // change.
    const bool isNew = channel->empty(), haveSharesChanged = SaveChangedShares();
    if (!isNew && !haveSharesChanged) return channel;

    if (isNew || *channelVersion != version) {
        Draw(&PercentData::Percent);
        // Fractions that add up to less than 1 can leave the draw without a winner, so a new
        // player falls back to the first row.
        if (channel->empty() && Count() > 0) channel = Rows().front().Name;
        channelVersion = std::string(version);
    } else if (!First([](auto& row) { return row.Name == *channel && row.PercentOldUser > 0; })) {
        Draw(&PercentData::PercentOldUser);
    }
    Log::Info("This player's channel is {}", *channel);
    return channel;
}

void PercentTable::SetChannel(int row) {
    if (row >= 1 && row <= Count()) channel = Rows()[size_t(row) - 1].Name;
    Log::Info("This player's channel is {}", *channel);
}

bool PercentTable::SaveChangedShares() {
    if (std::exchange(hasSavedShares, true)) return false;
    std::string shares;
    for (auto& row : Rows()) shares += row.Name + Numbers::Text(row.Percent);
    bool haveChanged = *channelShares != shares;
    channelShares = shares;
    return haveChanged;
}

void PercentTable::Draw(float PercentData::* share) {
    // Adds up shares in row order: with 0.2, 0.3 and 0.5, a draw of 0.4 stops at the second row.
    float drawn = Random::Between(0.f, 1.f), sum = 0;
    if (auto* row = First([&](auto& one) { return drawn <= (sum += one.*share); })) channel = row->Name;
}
