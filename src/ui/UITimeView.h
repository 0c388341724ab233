#pragma once
#include "content/Festival.h"
#include "engine/ui/Text.h"

/// Shows how many days and hours are left until the festival ends, or until `deadline`.
///
///     { "name": "timeLeft", "is": ["Text", "UITimeView"], "style": "small", "top": 48 }
///
///     timeLeft->deadline = Calendar::At(2027, 1, 7);
class UITimeView final : public Control {
public:
    using Needs = Text;

    Calendar::Moment deadline = Festival::End();
    std::string localizationKey = "festival_time_left"; ///< {0}: days, {1}: hours
    FIELDS(localizationKey)

private:
    void OnCreate() override;
    void OnFixedStep() override;

    static constexpr std::chrono::hours unknown{-2};
    std::chrono::hours hoursLeft = unknown; ///< -1 after the deadline
};

/// Not used yet. Hides its object when the festival is over or, with `isRankOverTime`, when its best runs are no longer
/// shown.
///
///     { "is": ["Panel", "TimeOverAutoDisable"], "isRankOverTime": true }
class TimeOverAutoDisable final : public Control {
public:
    bool isRankOverTime = false;
    FIELDS(isRankOverTime)

private:
    void OnEnable() override { OnFixedStep(); }
    void OnFixedStep() override {
        if (Calendar::Now() > (isRankOverTime ? Festival::BestRunsEnd() : Festival::End())) SetActive(false);
    }
};
