#pragma once
#include "core/Values.h"
#include "data/DataTableBase.h"

/// A channel: one of the groups into which the game divides its players at random.
struct PercentData {
    int Id = 0;
    std::string Name;
    float Percent = 0;        ///< fraction of new players, 0 to 1
    float PercentOldUser = 0; ///< fraction of players from closed channels who move here; 0 closes this channel
    FIELDS(Id, Name, Percent, PercentOldUser)

    int Key() const { return Id; }
};

class PercentTable final : public DataTableBase<PercentData, PercentTable> {
public:
    std::string TableName() const override { return "channels"; }

    /// Returns the player's channel. Picks one at random at the first start, and may pick again when the table has
    /// changed. `version` is the version of the game.
    std::string GetChannel(std::string_view version);
    /// Puts the player into the channel of this row, counted from 1.
    void SetChannel(int row);

private:
    /// Saves the fractions of all channels. Returns true if they have changed since the last start. Further calls do
    /// nothing and return false.
    bool SaveChangedShares();
    void Draw(float PercentData::* share);

    bool hasSavedShares = false;
};
