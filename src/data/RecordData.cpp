#include "data/RecordData.h"

#include "core/PrefsStore.h"
#include "engine/base/Numbers.h"
#include "engine/time/Calendar.h"

#include <fmt/format.h>

#include <algorithm>

namespace RecordData {
namespace {

std::string KeyOf(std::string_view key, int targetId) {
    return targetId < 1 ? std::string(key) : fmt::format("{}_{}", key, targetId);
}

std::string KeyOfToday(std::string_view key) { return fmt::format("{} {}", key, Calendar::DayText(Calendar::Now())); }

double Money(std::string text) {
    std::ranges::replace(text, ',', '.'); // older versions saved some countries' decimal commas
    return Numbers::Read<double>(text).value_or(0);
}

constexpr std::string_view playerRevenue = "AdPlayerRevenue", nextTier = "RevenueTier_Index";

} // namespace

int GetRecordDataInt(std::string_view key, int targetId, int defaultValue) {
    return PrefsStore::GetInt(KeyOf(key, targetId), defaultValue);
}
void SetRecordDataInt(std::string_view key, int value, int targetId) {
    PrefsStore::SetInt(KeyOf(key, targetId), value);
}

std::string GetRecordDataStr(std::string_view key, int targetId, std::string_view defaultValue) {
    return PrefsStore::GetString(KeyOf(key, targetId), defaultValue);
}
void SetRecordDataStr(std::string_view key, std::string_view value, int targetId) {
    PrefsStore::SetString(KeyOf(key, targetId), value);
}

float GetRecordDataFloat(std::string_view key, int targetId, float defaultValue) {
    return PrefsStore::GetFloat(KeyOf(key, targetId), defaultValue);
}
void SetRecordDataFloat(std::string_view key, float value, int targetId) {
    PrefsStore::SetFloat(KeyOf(key, targetId), value);
}

int GetRecordDataForDayInt(std::string_view key, int defaultValue) {
    return PrefsStore::GetInt(KeyOfToday(key), defaultValue);
}
void SetRecordDataForDayInt(std::string_view key, int value) { PrefsStore::SetInt(KeyOfToday(key), value); }

std::string GetRecordDataForDayStr(std::string_view key) { return PrefsStore::GetString(KeyOfToday(key), ""); }
void SetRecordDataForDayStr(std::string_view key, std::string_view value) {
    PrefsStore::SetString(KeyOfToday(key), value);
}

double GetRevenue(std::string_view key) { return Money(GetRecordDataStr(key)); }
void SetRevenue(std::string_view key, double value) { SetRecordDataStr(key, Numbers::Text(value)); }

double GetPlayerRevenue() {
    std::string today = GetRecordDataForDayStr(playerRevenue);
    if (today.empty()) SetRecordDataInt(nextTier, 4);
    return Money(today);
}

int SetPlayerRevenue(double value, std::span<const double> thresholds) {
    GetPlayerRevenue(); // goes back to the lowest tier on a new day
    SetRecordDataForDayStr(playerRevenue, Numbers::Text(value));
    int tier = GetRecordDataInt(nextTier);
    if (tier < 0 || size_t(tier) >= thresholds.size() || value < thresholds[size_t(tier)]) return 0;
    SetRecordDataInt(nextTier, tier - 1);
    return tier * 10 + 10;
}

} // namespace RecordData
