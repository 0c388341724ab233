#pragma once
#include "core/Values.h"
#include "data/DataTableBase.h"

/// A way by which players come, with its share.
struct PercentData {
    int Id = 0;
    std::string Name;
    float Percent = 0;        ///< among new players
    float PercentOldUser = 0; ///< when the shares have changed; 0 is left by everybody
    FIELDS(Id, Name, Percent, PercentOldUser)

    int Key() const { return Id; }
};

class PercentTable final : public DataTableBase<PercentData, PercentTable> {
public:
    std::string TableName() const override { return "channels"; }

    /// The player's own, drawn once, and again when the shares change.
    std::string GetChannel(std::string_view version);
    /// By its row, from 1 on.
    void Choose(int row);

private:
    bool HaveSharesChanged();
    void Draw(float PercentData::* share);

    bool compared = false;
};
