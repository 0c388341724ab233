#pragma once
#include "data/DataTableBase.h"

struct RemoteValue {
    int Id = 0;
    int DefaultHitSoundData = 0; ///< the value, if it is a number
    std::string StrValue;        ///< the value, if it is a text
    FIELDS(Id, DefaultHitSoundData, StrValue)

    int Key() const { return Id; }
};

/// Settings for ads, offers and star tasks.
class RemoteDataTable final : public DataTableBase<RemoteValue, RemoteDataTable> {
public:
    std::string TableName() const override { return "remote"; }

    enum Row { SecondsBetweenInterstitials = 4, SecondsBetweenVideos = 5, StarTasks = 10, DaysToHideOffers = 11 };

    int Number(Row row, int fallback = 0);

    std::vector<int> starsPerTask; ///< how many stars each star task takes
    int StarsForCurrentTask() const;

protected:
    void OnLoaded() override;
};
