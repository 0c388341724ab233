#pragma once
#include "engine/device/Reminders.h"

#include <array>

/// Two reminders a day, which the desktop shows while the game is closed or in the background. The switch `DailyPush`
/// turns them on, and it is off by default.
namespace DailyPush {

/// Replaces the reminders whose time has passed. Returns the next ones for noon and the evening. Three texts take
/// turns.
const std::array<Reminders::Reminder, 2>& Refresh(Calendar::Moment now);

/// Schedules the reminders. Call this when the player leaves the game.
void Begin();
/// Cancels all reminders and hides those on the screen. Call this when the player is back.
void End();

} // namespace DailyPush
