#pragma once
#include <span>
#include <string>
#include <string_view>

/// Saves numbers and texts under keys that aren't known in advance: for one item, or for one day.
///
///     RecordData::SetInt("shown", 3, weapon.Id);
namespace RecordData {

// With an `id`, each item has its own value. Not used yet: the `id`, `GetFloat` and `SetFloat`.
int GetInt(std::string_view key, int id = 0, int defaultValue = 0);
void SetInt(std::string_view key, int value, int id = 0);
std::string GetText(std::string_view key, int id = 0, std::string_view defaultValue = "");
void SetText(std::string_view key, std::string_view value, int id = 0);
float GetFloat(std::string_view key, int id = 0, float defaultValue = 0);
void SetFloat(std::string_view key, float value, int id = 0);

// values that are reset every day
int GetTodaysInt(std::string_view key, int defaultValue = 0);
void SetTodaysInt(std::string_view key, int value);
int CountToday(std::string_view key); ///< adds 1 to today's number and returns it
std::string GetTodaysText(std::string_view key);
void SetTodaysText(std::string_view key, std::string_view value);

// money that ads have earned
double GetRevenue(std::string_view key);
void SetRevenue(std::string_view key, double value);
constexpr std::string_view totalRevenue = "Total_Ads_RevenueFlag";
double RevenueToday();
/// Saves today's revenue from this player. Returns 50 when the player first gets into the top 50 percent, then 40, and
/// so on down to 10. Otherwise returns 0. The first of the `thresholds` is for the top 10 percent.
int SetRevenueToday(double value, std::span<const double> thresholds);

} // namespace RecordData
