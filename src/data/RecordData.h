#pragma once
#include <span>
#include <string>
#include <string_view>

/// Counters and sums with names that are made while the game runs: for one thing by its number, or for one day.
///
///     RecordData::SetRecordDataInt("shown", 3, weapon.Id);
namespace RecordData {

int GetRecordDataInt(std::string_view key, int targetId = 0, int defaultValue = 0);
void SetRecordDataInt(std::string_view key, int value, int targetId = 0);
std::string GetRecordDataStr(std::string_view key, int targetId = 0, std::string_view defaultValue = "");
void SetRecordDataStr(std::string_view key, std::string_view value, int targetId = 0);
float GetRecordDataFloat(std::string_view key, int targetId = 0, float defaultValue = 0);
void SetRecordDataFloat(std::string_view key, float value, int targetId = 0);

// of today
int GetRecordDataForDayInt(std::string_view key, int defaultValue = 0);
void SetRecordDataForDayInt(std::string_view key, int value);
std::string GetRecordDataForDayStr(std::string_view key);
void SetRecordDataForDayStr(std::string_view key, std::string_view value);

// sums of money that videos have earned
double GetRevenue(std::string_view key);
void SetRevenue(std::string_view key, double value);
constexpr std::string_view Total_Ads_Revenue = "Total_Ads_RevenueFlag";
double GetPlayerRevenue(); ///< today's
/// Answers 50, 40 … 10 when today's sum has just brought the player among these percent, else 0. The thresholds begin
/// with that of the best 10.
int SetPlayerRevenue(double value, std::span<const double> thresholds);

} // namespace RecordData
