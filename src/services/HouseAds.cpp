/*
 * Plays the part of an ad network with a fixed table of units, so that AdsManager has something to
 * load and show. PlugIn hands the table's units to AdsManager, which later passes a unit's name
 * back to Load and Show. Banners and cards open in BannerBgWnd, and the other formats run through
 * Video::ShowOwn.
 */
#include "services/HouseAds.h"

#include "core/Windows.h"

namespace {

struct HouseAd {
    std::string_view unit;
    AdFormat format;
    double price;
    // Zero makes Load answer at once, before it returns; "expensive video" answers after 50
    // seconds instead.
    float loadSeconds = 0;
};
constexpr HouseAd houseAds[] = {{"cheap video", AdFormat::Video, 0.002},
                                {"expensive video", AdFormat::Video, 0.05, 50},
                                {"interstitial", AdFormat::Interstitial, 0.004},
                                {"banner", AdFormat::Banner, 0.0002},
                                {"card", AdFormat::Card, 0.001}};

const HouseAd& Find(std::string_view unit) { return *std::ranges::find(houseAds, unit, &HouseAd::unit); }

} // namespace

void HouseAds::PlugIn() {
    if (AdsManager::Exists()) return;
    std::vector<AdsManager::Unit> units;
    for (auto& ad : houseAds) units.push_back({std::string(ad.unit), ad.format});
    AdsManager::Instance().Use(std::make_unique<HouseAds>(), std::move(units));
}

void HouseAds::Load(const std::string& unit, Function<void(std::optional<double>)> loaded) {
    const HouseAd& ad = Find(unit);
    if (ad.loadSeconds == 0) return loaded(ad.price);
    // Holding ad by reference is fine for the whole delay, because houseAds is constexpr data that
    // lives as long as the program.
    Delay::In(ad.loadSeconds, [&ad, loaded = std::move(loaded)]() mutable { loaded(ad.price); });
}

void HouseAds::Show(const std::string& unit, Function<void(Ending)> ended) {
    const AdFormat format = Find(unit).format;
    if (format == AdFormat::Banner || format == AdFormat::Card)
        return ended(Windows::BannerBgWnd.Open(format) ? Ending::Watched : Ending::Failed);
    // Both callbacks below need the same function, so they share it. The request answers only
    // once, so at most one of them calls it.
    const auto report = std::make_shared<Function<void(Ending)>>(std::move(ended));
    // ShowInts and NONE both have no reward, so this request doesn't set off Video::Watched or log
    // adv_show_success.
    Video::ShowOwn(std::make_shared<Video::Request>(
        format == AdFormat::Interstitial ? RewardAdType::ShowInts : RewardAdType::NONE, unit, AdsManager::Instance(),
        Video::Answer{.pay = [report] { (*report)(Ending::Watched); },
                      .failed = [report](auto) { (*report)(Ending::Left); }}));
}

void HouseAds::Hide(const std::string&) { Windows::BannerBgWnd.Close(); }
