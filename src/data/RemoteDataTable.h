#pragma once
#include "data/DataTableBase.h"

struct RemoteData1 {
    int Id = 0;
    int DefaultHitSoundData = 0; ///< the number of this row
    std::string StrValue;        ///< its text
    FIELDS(Id, DefaultHitSoundData, StrValue)

    int Key() const { return Id; }
};

/// Numbered values that tune videos and star tasks.
class RemoteDataTable final : public DataTableBase<RemoteData1, RemoteDataTable> {
public:
    std::string TableName() const override { return "remote"; }

    int Number(int id, int missing = 0);
    int RewardedCooldown() { return Number(5); } ///< seconds

    std::vector<int> StarTaskArray; ///< new stars that each task needs
    int CurrentStarTaskNeedStar() const;

protected:
    void OnLoaded() override;
};
