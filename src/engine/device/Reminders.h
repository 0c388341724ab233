#pragma once
#include "engine/store/Files.h"
#include "engine/time/Calendar.h"

#include <string>

/// Notifications that the desktop shows later, even if the game isn't running by then. Each reminder has its own name.
/// To use a name again, cancel the old reminder first. Does nothing on desktops without notifications or timers.
///
///     Reminders::Schedule("songroad-noon", {.at = noon, .title = "A song is waiting"});
///     Reminders::Cancel("songroad-noon"); // also removes it from the screen
namespace Reminders {

struct Reminder {
    Calendar::Moment at{};
    std::string title{}, text{};
    std::string program{}; ///< shown as the sender
    Files::Path icon{};
};

void Schedule(const std::string& name, const Reminder& reminder);
void Cancel(const std::string& name);

} // namespace Reminders
