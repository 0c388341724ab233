#pragma once
#include "content/Festival.h"
#include "engine/ui/Text.h"

/// Tells how many days and hours are left of an event: of the festival, unless its window names another moment.
///
///     { "name": "timeLeft", "is": ["Text", "UITimeView"], "style": "small", "top": 48 }
///
///     timeLeft->DeadLine = Calendar::At(2027, 1, 7);
class UITimeView final : public Control {
public:
    using Needs = Text;

    Calendar::Moment DeadLine = Festival::End();
    std::string localizationKey = "festival_time_left"; ///< {0} are the days, {1} the hours
    FIELDS(localizationKey)

private:
    void OnCreate() override;
    void OnFixedStep() override;

    static constexpr std::chrono::hours unknown{-2};
    std::chrono::hours shown = unknown; ///< -1: it is over
};

/// Hides its object as soon as the festival is over, or its best results can no longer be read.
///
///     { "is": ["Panel", "TimeOverAutoDisable"], "isRankOverTime": true }
class TimeOverAutoDisable final : public Control {
public:
    bool isRankOverTime = false;
    FIELDS(isRankOverTime)

private:
    void OnEnable() override { OnFixedStep(); }
    void OnFixedStep() override {
        if (Calendar::Now() > (isRankOverTime ? Festival::RankingEnd() : Festival::End())) SetActive(false);
    }
};
