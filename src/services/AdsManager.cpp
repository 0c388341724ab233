/*
 * Lets the units of an ad network compete for each chance to show an ad. A slot goes round in a
 * circle: Load asks for an ad and stores its price, HighestPaying picks the dearest loaded slot of
 * a format, and Play shows it, logs how it ended and calls Load again. Serve enters this circle
 * when a player asks for a video, and turns to the game's own video if the network can't deliver.
 * SetPage enters it for banners and cards, but for interstitials it only opens a countdown;
 * ShowInterstitial does the showing. Callbacks keep references into `slots`, so Use has to fill it
 * before the first Load.
 */
#include "services/AdsManager.h"

#include "core/Switches.h"
#include "core/Windows.h"
#include "data/RecordData.h"
#include "data/RemoteDataTable.h"
#include "engine/object/Register.h"
#include "engine/time/TimeGate.h"
#include "services/AdRevenue.h"
#include "services/EventLog.h"
#include "services/HouseAds.h"
#include "services/OpenAdManager.h"

REGISTER(AdsManager)

using Ending = AdNetworkAdapter::Ending;

namespace {

constexpr double maxLoadSeconds = 4;     // how long players wait for a video
constexpr double maxSilenceSeconds = 10; // a network that reports nothing for this long has failed

/// The ads on each page. Banners and cards must not cover a button, and nothing may interrupt a run.
constexpr struct {
    std::string_view page;
    AdFormat format;
    // A pointer to the member, not its value, so that SetPage reads the switch anew at each change
    // of page.
    bool Switches::* isOn;
    std::string_view cameFrom = {}; ///< the page that the player must come from; empty for any page
} places[] = {
    {"LoadingWnd", AdFormat::Card, &Switches::HasInGameADS},
    {"PauseWnd", AdFormat::Banner, &Switches::BannerAdShow},
    {"MainUIWnd", AdFormat::Interstitial, &Switches::Ad_Show_BackMain, "SettlementWndNew"},
    {"ShopWnd", AdFormat::Interstitial, &Switches::Ad_Show_SwitchTab, "MainUIWnd"},
    {"SettingWnd", AdFormat::Interstitial, &Switches::Ad_Show_SwitchTab, "MainUIWnd"},
};

Global<std::string> lastPage;
Global<TimeGate> interstitials;
STORED(int, interstitialsShown, "InterstitialShowCount", 0);

/// Opens a short countdown to an interstitial, unless the last one was too recent.
void AnnounceInterstitial() {
    // Nothing checks here whether an interstitial is loaded, so the countdown can open and
    // ShowInterstitial still find none.
    if (interstitials->Open(RemoteDataTable::Instance().Number(RemoteDataTable::SecondsBetweenInterstitials)))
        Windows::InterstitialWaitingWnd.Open();
}

/// Adds an event about a video or an interstitial. Banners and cards aren't logged.
void AddEvent(const AdsManager::Unit& unit, std::string_view videoEvent, std::string_view interstitialEvent,
              EventLog::Values values = {}) {
    values["unit"] = unit.name;
    if (unit.format == AdFormat::Video) EventLog::Add(videoEvent, std::move(values));
    if (unit.format == AdFormat::Interstitial) EventLog::Add(interstitialEvent, std::move(values));
}

/// Returns the seconds before the next attempt: 1, 2, 4 … 64, then 128 for interstitials and 0 for other ads, then 1
/// again.
float PauseAfter(int failures, AdFormat format) {
    // `failures` must be at least 1, or the shift below would get a negative count. Load raises it
    // before calling. The 7th failure gives 1 << 6 = 64 seconds, the 8th has 7 doublings and takes
    // the special case, and the 9th starts again with 1 second.
    const int doublings = (failures - 1) % 8;
    return doublings == 7 && format != AdFormat::Interstitial ? 0 : float(1 << doublings);
}

} // namespace

void AdsManager::Use(std::unique_ptr<AdNetworkAdapter> adapter, std::vector<Unit> units) {
    network = std::move(adapter);
    for (auto& unit : units) slots.push_back({std::move(unit)});
    // Loading waits until all slots are in place: a growing vector moves its elements, and the
    // references that Load's callbacks hold would dangle. A second call of Use would break them in
    // the same way.
    for (auto& slot : slots) Load(slot);
}

void AdsManager::Load(Slot& slot) {
    network->Load(slot.name, [&slot, self = Ref(this)](std::optional<double> price) {
        // The slot belongs to the manager, so it must not be touched once the manager is gone.
        if (!self) return;
        if (slot.format == AdFormat::Interstitial)
            EventLog::Add(price ? "adi_request" : "adi_request_fail", {{"unit", slot.name}});
        // A price marks the slot as loaded. Without one, HighestPaying passes over it until a
        // later attempt succeeds.
        slot.price = price;
        slot.failures = price ? 0 : slot.failures + 1;
        if (price)
            AdRevenue::LogPrice(*price);
        else
            self->After(PauseAfter(slot.failures, slot.format), [&slot, self] { self->Load(slot); });
    });
}

AdsManager::Slot* AdsManager::HighestPaying(AdFormat format) {
    Slot* best = nullptr;
    for (auto& slot : slots)
        if (slot.format == format && slot.price && (!best || slot.price > best->price)) best = &slot;
    return best;
}

/// Shows the loaded ad, then loads the next one.
Routine AdsManager::Play(Slot& slot, Function<void(Ending)> then) {
    // Taking the price out marks the slot as empty, so the same ad can't be picked again while it
    // is showing. The slot must be loaded when it comes here; both callers get it from
    // HighestPaying.
    const double price = *std::exchange(slot.price, {});
    // Remembered for HideFromPage, since banners and cards stay visible after this routine has
    // ended.
    slot.isOnPage = slot.format == AdFormat::Banner || slot.format == AdFormat::Card;
    OpenAdManager::isSentAway = !slot.isOnPage;
    if (slot.format == AdFormat::Video)
        for (auto* event : {"adv_show_open", "adv_show_call"})
            EventLog::Add(event, {{"unit", slot.name}, {"price", price}});
    // Shared with the callback, because the network may still report after the wait below has
    // given up. The late answer is then written to valid memory and ignored.
    const auto ending = std::make_shared<std::optional<Ending>>();
    network->Show(slot.name, [ending](Ending how) { *ending = how; });
    co_await Until([ending, end = Time::real + maxSilenceSeconds] { return *ending || Time::real >= end; });
    OpenAdManager::isSentAway = false;
    Load(slot);
    // Silence until the time limit counts as a failure.
    const Ending how = ending->value_or(Ending::Failed);
    if (how == Ending::Failed) {
        AddEvent(slot, "adv_show_fail", "track_ad_show_end", {{"completed", false}});
    } else {
        // An ad that the player left early counts as earned too; only a failed one doesn't.
        AdRevenue::Add(price);
        if (slot.format == AdFormat::Interstitial) {
            EventLog::Add("adi_show_success", {{"unit", slot.name}, {"price", price}});
            RecordData::CountToday("DailyIntersShowCount");
            EventLog::AddMilestone("adi_show", ++interstitialsShown, {1, 3, 6, 9, 15});
        }
    }
    if (then) then(how);
}

Routine AdsManager::Serve(std::shared_ptr<Video::Request> request) {
    // Stays until the next request replaces it.
    current = request;
    const auto isLoaded = [this] { return HighestPaying(AdFormat::Video) != nullptr; };
    // Waiting only makes sense if the network has a unit for videos. Otherwise the game's own
    // video starts without delay.
    if (!isLoaded() && std::ranges::count(slots, AdFormat::Video, &Slot::format) > 0) {
        Windows::EmptyForLoadingWnd.Open();
        co_await Until([=, end = Time::real + maxLoadSeconds] { return isLoaded() || Time::real >= end; });
        Windows::EmptyForLoadingWnd.Close();
        EventLog::AddPlain("adv_waited", {{"ready", isLoaded()}});
    }
    // Looked up again, because an ad may have arrived during the wait.
    auto* slot = HighestPaying(AdFormat::Video);
    EventLog::Add(slot ? "adv_request_success" : "adv_request_fail", {{"place", request->place}});
    if (!slot) {
        Video::ShowOwn(request);
        co_return;
    }
    // Each ending answers the request in one way. If the network fails, the player still gets a
    // video and with it a chance of the reward.
    Run(Play(*slot, [request](Ending ending) {
        switch (ending) {
        case Ending::Watched: return request->Reward();
        case Ending::Left: return request->Fail("video_closed");
        case Ending::Failed: return Video::ShowOwn(request);
        }
    }));
}

bool AdsManager::ShowHighestPaying(AdFormat format) {
    HouseAds::PlugIn();
    auto& ads = Instance();
    // Before a network is in use there are no slots, so this finds nothing and `network` is never
    // touched.
    auto* slot = ads.HighestPaying(format);
    if (slot) ads.Run(ads.Play(*slot, {}));
    return slot != nullptr;
}

void AdsManager::ShowInterstitial() {
    if (Video::Running()) return;
    EventLog::Add("adi_should_show");
    // Success here means that a loaded ad was found. Play logs `adi_show_success` once it has
    // really been shown.
    EventLog::Add(ShowHighestPaying(AdFormat::Interstitial) ? "adi_request_success" : "load_adi_fail");
}

void AdsManager::LogTap(std::string_view unit) const {
    // Unknown units are ignored, and taps on banners and cards log nothing.
    if (const auto slot = std::ranges::find(slots, unit, &Slot::name); slot != slots.end())
        AddEvent(*slot, "adv_click", "adi_click");
}

void AdsManager::SetPage(std::string_view page) {
    // Asks Exists first, so that a mere change of page doesn't create the manager.
    if (Exists()) Instance().HideFromPage();
    const std::string last = std::exchange(*lastPage, std::string(page));
    for (auto& place : places) {
        // Going from MainUIWnd to ShopWnd matches the ShopWnd row, but coming from PauseWnd
        // doesn't. Setting ShopWnd twice in a row doesn't match again either, since `last` is then
        // ShopWnd itself.
        const bool isHere = place.page == page && (place.cameFrom.empty() || place.cameFrom == last);
        if (!isHere || !(Switches::Now().*place.isOn)) continue;
        if (place.format == AdFormat::Interstitial)
            AnnounceInterstitial();
        else
            ShowHighestPaying(place.format);
    }
}

void AdsManager::HideFromPage() {
    for (auto& slot : slots)
        if (std::exchange(slot.isOnPage, false)) network->Hide(slot.name);
}
