#include "services/AdRevenue.h"

#include "core/Daily.h"
#include "data/RecordData.h"
#include "data/SongTable.h"
#include "services/AnalyticHelper.h"

#include <fmt/format.h>

#include <algorithm>

namespace {

/// Begins anew whenever it is full.
struct Sum {
    std::string_view key;
    float full;
};
constexpr Sum sums[] = {
    {RecordData::Total_Ads_Revenue, 0.01f}, {"AdRevenue005", 0.05f}, {"AdRevenue01", 0.1f}, {"AdRevenue0001", 0.001f}};

/// Of everything that a player ever brought; each is told once.
constexpr float milestones[] = {0.1f, 0.15f, 0.2f, 0.25f, 0.3f, 0.35f, 0.4f, 0.45f,
                                0.5f, 0.55f, 0.6f, 0.65f, 0.7f, 0.75f, 0.8f};

/// What the best 10, 20 … 50 percent of a country's players bring in a day.
struct Country {
    std::string_view code;
    double best[5];
};
constexpr Country countries[] = {{"US", {0.305, 0.193, 0.136, 0.1, 0.073}},
                                 {"ID", {0.049, 0.03, 0.02, 0.015, 0.011}},
                                 {"BR", {0.053, 0.033, 0.023, 0.017, 0.012}}};

constexpr double mostForOne = 1, mostForSum = 4; // beyond them a network has made a mistake

void Tell(std::string_view event, double value) { AnalyticHelper::SendEvent(event, {{"value", value}}); }

STORED(Calendar::Moment, pricedAt, "AdPricedAt", Daily::never);

/// The first price of a day tells what kind of player a network takes him for.
void TellBand(double price) {
    if (!Daily::IsNewerDay(Calendar::Now(), pricedAt)) return;
    pricedAt = Calendar::Now();
    AnalyticHelper::SendEvent("adv_price_band", {{"band", AdRevenue::Band(price)}});
}

void AddToToday(double earned) {
    const SongRegion& region = SongTable::Region;
    auto found = std::ranges::find(countries, region.sim.empty() ? region.address : region.sim, &Country::code);
    if (found == std::end(countries)) return;
    const double today = RecordData::GetPlayerRevenue() + earned;
    if (int percent = RecordData::SetPlayerRevenue(today, found->best))
        Tell(fmt::format("ad_revenue_top_{}", percent), today);
}

void AddToSums(double earned) {
    for (auto& sum : sums) {
        const double now = RecordData::GetRevenue(sum.key) + earned;
        const bool isFull = now >= sum.full;
        if (isFull) Tell(now < mostForSum ? fmt::format("ad_revenue_{}", sum.full) : "ad_revenue_odd", now);
        RecordData::SetRevenue(sum.key, isFull ? 0 : now);
    }
}

void AddToAll(double earned) {
    const double before = RecordData::GetRevenue("AdRevenueEver"), now = before + earned;
    for (float one : milestones)
        if (before < one && now >= one) Tell(fmt::format("ad_revenue_ever_{}", one), now);
    RecordData::SetRevenue("AdRevenueEver", now);
}

} // namespace

int AdRevenue::Band(double price) { return 1 + int(std::clamp(price * 1000 / 10, 0.0, 5.0)); }

void AdRevenue::Add(double earned) {
    TellBand(earned);
    Tell(earned < mostForOne ? "ad_revenue" : "ad_revenue_odd", earned);
    AddToToday(earned);
    AddToSums(earned);
    AddToAll(earned);
}
