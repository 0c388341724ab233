#pragma once
#include "engine/time/Calendar.h"

#include <array>
#include <string>

/// Nothing calls this yet.
///
/// Two reminders a day, for devices that show them while the game is closed. The game is shipped without: see the
/// switch of the same name.
namespace DailyPush {

struct Reminder {
    Calendar::Moment at{};
    std::string title{}, text{}; ///< in turn one of three
};

/// What waits for its time when the player looks away: the one of noon and that of the evening. One that still waits
/// stays as it is.
const std::array<Reminder, 2>& Refresh(Calendar::Moment now);

} // namespace DailyPush
