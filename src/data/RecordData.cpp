/*
 * Builds each storage key from a name plus an item id or today's date, then reads or writes
 * PrefsStore under it. Nothing clears the daily values: a new date gives a new key, so the default
 * comes back. Money is saved as text and parsed on reading. The revenue tier is saved without a
 * date, so it has to be set again each day.
 */
#include "data/RecordData.h"

#include "core/PrefsStore.h"
#include "engine/base/Numbers.h"
#include "engine/time/Calendar.h"

#include <fmt/format.h>

#include <algorithm>

namespace RecordData {
namespace {

// An id below 1 means no item: "shown" with id 3 gives "shown_3", with id 0 just "shown".
std::string KeyOf(std::string_view key, int id) { return id < 1 ? std::string(key) : fmt::format("{}_{}", key, id); }

std::string KeyOfToday(std::string_view key) { return fmt::format("{} {}", key, Calendar::DayText(Calendar::Now())); }

double Money(std::string text) {
    std::ranges::replace(text, ',', '.'); // in some countries, older versions saved a decimal comma
    return Numbers::Read<double>(text).value_or(0);
}

constexpr std::string_view playerRevenue = "AdPlayerRevenue", nextTier = "RevenueTier_Index";

} // namespace

int GetInt(std::string_view key, int id, int defaultValue) { return PrefsStore::GetInt(KeyOf(key, id), defaultValue); }
void SetInt(std::string_view key, int value, int id) { PrefsStore::SetInt(KeyOf(key, id), value); }

std::string GetText(std::string_view key, int id, std::string_view defaultValue) {
    return PrefsStore::GetString(KeyOf(key, id), defaultValue);
}
void SetText(std::string_view key, std::string_view value, int id) { PrefsStore::SetString(KeyOf(key, id), value); }

float GetFloat(std::string_view key, int id, float defaultValue) {
    return PrefsStore::GetFloat(KeyOf(key, id), defaultValue);
}
void SetFloat(std::string_view key, float value, int id) { PrefsStore::SetFloat(KeyOf(key, id), value); }

int GetTodaysInt(std::string_view key, int defaultValue) { return PrefsStore::GetInt(KeyOfToday(key), defaultValue); }
void SetTodaysInt(std::string_view key, int value) { PrefsStore::SetInt(KeyOfToday(key), value); }
int CountToday(std::string_view key) {
    SetTodaysInt(key, GetTodaysInt(key) + 1);
    return GetTodaysInt(key);
}

std::string GetTodaysText(std::string_view key) { return PrefsStore::GetString(KeyOfToday(key), ""); }
void SetTodaysText(std::string_view key, std::string_view value) { PrefsStore::SetString(KeyOfToday(key), value); }

double GetRevenue(std::string_view key) { return Money(GetText(key)); }
void SetRevenue(std::string_view key, double value) { SetText(key, Numbers::Text(value)); }

double RevenueToday() { return Money(GetTodaysText(playerRevenue)); }

int SetRevenueToday(double value, std::span<const double> thresholds) {
    // Has to run before today's revenue is saved, because an empty text is what marks the first
    // call of the day.
    if (GetTodaysText(playerRevenue).empty())
        SetInt(nextTier, int(thresholds.size()) - 1); // every day starts with the lowest tier
    SetTodaysText(playerRevenue, Numbers::Text(value));
    int tier = GetInt(nextTier);
    if (tier < 0 || size_t(tier) >= thresholds.size() || value < thresholds[size_t(tier)]) return 0;
    // One call moves one tier at most. With five thresholds the index starts at 4, so the first
    // hit returns 50 and the next 40, even if the value already passes both. After index 0 it
    // becomes -1, which returns 0 until the next day.
    SetInt(nextTier, tier - 1);
    return tier * 10 + 10;
}

} // namespace RecordData
