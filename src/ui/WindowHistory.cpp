/*
 * Keeps a count and the time of the last opening for each window in `PrefsStore`. A window without
 * entries counts as opened 0 times, with an empty time.
 */
#include "ui/WindowHistory.h"

#include "core/PrefsStore.h"
#include "engine/time/Calendar.h"

#include <fmt/format.h>

namespace {

// The keys contain this wording, so changing it would lose the stored counts.
std::string CountKey(std::string_view window) { return fmt::format("{} was shown", window); }
std::string TimeKey(std::string_view window) { return fmt::format("{} was shown at", window); }

} // namespace

int WindowHistory::TimesOpened(std::string_view window) { return PrefsStore::GetInt(CountKey(window), 0); }
std::string WindowHistory::LastOpened(std::string_view window) { return PrefsStore::GetString(TimeKey(window), ""); }

// Returns true for the first opening only: a stored 0 becomes 1 and gives true, the next call
// stores 2 and gives false.
bool WindowHistory::CountOpening(std::string_view window) {
    const int before = TimesOpened(window);
    PrefsStore::SetInt(CountKey(window), before + 1);
    PrefsStore::SetString(TimeKey(window), Calendar::Text(Calendar::Now()));
    return before == 0;
}
