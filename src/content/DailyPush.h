#pragma once
#include "engine/device/Reminders.h"

#include <array>

/// Two reminders a day, which the desktop shows while nobody looks at the game. It is shipped without: see the switch
/// of the same name.
namespace DailyPush {

/// What waits for its time: the one of noon and that of the evening, each with one of three texts in turn. One that
/// still waits stays as it is.
const std::array<Reminders::Reminder, 2>& Refresh(Calendar::Moment now);

/// The player looks away, or ends the game.
void Begin();
/// He is back: none comes any more, and none stays on the screen.
void End();

} // namespace DailyPush
