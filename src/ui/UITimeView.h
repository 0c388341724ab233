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
    void OnFixedStep() override;

    std::chrono::hours shown{-2}; ///< -1: it is over
};
