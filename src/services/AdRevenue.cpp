/*
 * Turns the prices of ads into events about how much a player brings in. AdsManager calls LogPrice
 * when an ad has loaded, and Add once the ad has been shown without failing. Add passes the same
 * amount to three kinds of totals: today's, which is compared with the player's country; small
 * sums that restart when they are full; and a lifetime total with milestones. RecordData holds the
 * totals between calls, so each step reads the old value, adds the amount and writes it back.
 */
#include "services/AdRevenue.h"

#include "core/Daily.h"
#include "data/PercentTable.h"
#include "data/ReadTable.h"
#include "data/RecordData.h"
#include "data/SongTable.h"
#include "engine/device/Device.h"
#include "services/EventLog.h"

#include <fmt/format.h>

#include <algorithm>
#include <initializer_list>

namespace {

/// A total that goes back to 0 when it reaches `maximum`.
struct Sum {
    std::string_view key;
    float maximum;
};
// Each of these restarts on its own, even the one under `totalRevenue`. The total that never
// restarts is "AdRevenueEver" in AddToAll.
constexpr Sum sums[] = {
    {RecordData::totalRevenue, 0.01f}, {"AdRevenue005", 0.05f}, {"AdRevenue01", 0.1f}, {"AdRevenue0001", 0.001f}};

/// When the total revenue from a player reaches one of these, an event is logged.
constexpr float milestones[] = {0.1f, 0.15f, 0.2f, 0.25f, 0.3f, 0.35f, 0.4f, 0.45f,
                                0.5f, 0.55f, 0.6f, 0.65f, 0.7f, 0.75f, 0.8f};

/// The daily revenue that puts a player among the top 10, 20 … 50 percent of their country.
struct CountryRevenue {
    std::string Country; ///< two capital letters
    float Best10 = 0, Best20 = 0, Best30 = 0, Best40 = 0, Best50 = 0;
    FIELDS(Country, Best10, Best20, Best30, Best40, Best50)

    int Key() const { return 0; }
};
struct RevenueTable final : DataTableBase<CountryRevenue, RevenueTable> {
    std::string TableName() const override { return "revenue"; }
};

constexpr double maxForOne = 1, maxForSum = 4; // higher values must be the network's mistakes

std::string Country() {
    const SongRegion& region = SongTable::playerRegion;
    return (region.sim.empty() ? region.address : region.sim).substr(0, 2);
}

/// Adds an event with this value, and with the value times each factor.
void AddEvent(std::string_view event, double value, std::initializer_list<double> factors = {}) {
    EventLog::Values values{{"value", value}, {"country", Country()}};
    for (double factor : factors) values[fmt::format("times_{}", factor)] = factor * value;
    EventLog::Add(event, std::move(values));
}

STORED(Calendar::Moment, pricedAt, "AdPricedAt", Daily::never);

void AddToToday(double earned) {
    // All rows return the key 0, so the row has to be found by its country. Without a row, today's
    // revenue isn't recorded either.
    const auto* best = RevenueTable::Instance().First([code = Country()](auto& row) { return row.Country == code; });
    if (!best) return;
    const double today = RecordData::RevenueToday() + earned;
    const double tiers[] = {best->Best10, best->Best20, best->Best30, best->Best40, best->Best50};
    if (int percent = RecordData::SetRevenueToday(today, tiers))
        AddEvent(fmt::format("ad_revenue_top_{}", percent), today);
}

void AddToSums(double earned) {
    for (auto& sum : sums) {
        const double now = RecordData::GetRevenue(sum.key) + earned;
        // What goes beyond the maximum is dropped: 0.04 + 0.02 = 0.06 logs `ad_revenue_0.05`, and
        // that sum restarts at 0, not at 0.01.
        const bool isFull = now >= sum.maximum;
        if (isFull && now >= maxForSum) AddEvent("ad_revenue_odd", now);
        if (isFull && now < maxForSum) AddEvent(fmt::format("ad_revenue_{}", sum.maximum), now, {0.8, 0.9});
        RecordData::SetRevenue(sum.key, isFull ? 0 : now);
    }
}

void AddToAll(double earned) {
    const double before = RecordData::GetRevenue("AdRevenueEver"), now = before + earned;
    // One amount can pass several milestones, and each gets its event: going from 0.08 to 0.22
    // logs 0.1, 0.15 and 0.2. Comparing with `before` keeps later calls from logging them again.
    for (float one : milestones)
        if (before < one && now >= one) AddEvent(fmt::format("ad_revenue_ever_{}", one), now);
    RecordData::SetRevenue("AdRevenueEver", now);
}

} // namespace

// A price of 0.025 is 25 for a thousand ads: 25 / 10 = 2.5, cut to 2, gives band 3. Clamping comes
// before the cast, so a negative price gives 1 and a huge one 6.
int AdRevenue::Band(double price) { return 1 + int(std::clamp(price * 1000 / 10, 0.0, 5.0)); }

std::string AdRevenue::MemoryClass(int megabytes) {
    return megabytes < 3 * 1024 ? "low" : megabytes <= 7 * 1024 ? "middle" : "high";
}

void AdRevenue::LogPrice(double price) {
    if (!Daily::IsNewerDay(Calendar::Now(), pricedAt)) return;
    pricedAt = Calendar::Now();
    EventLog::Add("adv_price_band", {{"band", Band(price)},
                                     {"memory", MemoryClass(Device::MemoryMb())},
                                     {"channel", PercentTable::Instance().GetChannel(Device::Version())}});
}

void AdRevenue::Add(double earned) {
    earned < maxForOne ? AddEvent("ad_revenue", earned, {5, 10}) : AddEvent("ad_revenue_odd", earned);
    AddToToday(earned);
    AddToSums(earned);
    AddToAll(earned);
}
