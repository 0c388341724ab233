#pragma once
#include "engine/store/Files.h"
#include "engine/time/Calendar.h"

#include <string>

/// What the desktop shows the player later, also when the program is closed by then. Each has a name of its own, which
/// is free again when it is taken back. A desktop without notices or timers stays quiet.
///
///     Reminders::Schedule("songroad-noon", {.at = noon, .title = "A song is waiting"});
///     Reminders::Cancel("songroad-noon"); // it may wait, be on the screen, or be gone
namespace Reminders {

struct Reminder {
    Calendar::Moment at{};
    std::string title{}, text{};
    std::string program{}; ///< who says it
    Files::Path icon{};
};

void Schedule(const std::string& name, const Reminder& reminder);
void Cancel(const std::string& name);

} // namespace Reminders
