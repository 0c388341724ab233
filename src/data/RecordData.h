#pragma once
#include <span>
#include <string>
#include <string_view>

/// Saves numbers and texts under keys that aren't known in advance: for one item, or for one day.
///
///     RecordData::SetRecordDataInt("shown", 3, weapon.Id);
namespace RecordData {

int GetRecordDataInt(std::string_view key, int targetId = 0, int defaultValue = 0);
void SetRecordDataInt(std::string_view key, int value, int targetId = 0);
std::string GetRecordDataStr(std::string_view key, int targetId = 0, std::string_view defaultValue = "");
void SetRecordDataStr(std::string_view key, std::string_view value, int targetId = 0);
float GetRecordDataFloat(std::string_view key, int targetId = 0, float defaultValue = 0);
void SetRecordDataFloat(std::string_view key, float value, int targetId = 0);

// forgotten the next day
int GetRecordDataForDayInt(std::string_view key, int defaultValue = 0);
void SetRecordDataForDayInt(std::string_view key, int value);
std::string GetRecordDataForDayStr(std::string_view key);
void SetRecordDataForDayStr(std::string_view key, std::string_view value);

// money that ads have earned
double GetRevenue(std::string_view key);
void SetRevenue(std::string_view key, double value);
constexpr std::string_view Total_Ads_Revenue = "Total_Ads_RevenueFlag";
double GetPlayerRevenue(); ///< earned today
/// Saves what the player earned today. Returns 50, 40 … 10 when this first puts them among the top 50, 40 … 10 percent
/// of players, otherwise 0. `thresholds` starts with that of the top 10 percent.
int SetPlayerRevenue(double value, std::span<const double> thresholds);

} // namespace RecordData
