#pragma once
#include "core/Singletons.h"
#include "services/Video.h"

#include <optional>
#include <string>
#include <vector>

enum class AdFormat {
    Video,        ///< fills the screen; players ask for it to get a reward
    Interstitial, ///< fills the screen between two pages
    Banner,       ///< a strip at the bottom of a page
    Card,         ///< a small box on a page
};

/// Connects a phone's advertising network. On computers, `HouseAds` stands in for one. Every callback has to run once,
/// on the game's thread.
class AdNetworkAdapter {
public:
    virtual ~AdNetworkAdapter() = default;

    /// Loads an ad for this unit and reports what it will earn, or nullopt if there is none.
    virtual void Load(const std::string& unit, Function<void(std::optional<double> price)> loaded) = 0;

    enum class Ending { Watched, Left, Failed };
    /// Shows the ad. During a video or an interstitial the game is in the background, paused and silent. Banners and
    /// cards report `Watched` as soon as they are visible, and stay until `Hide`.
    virtual void Show(const std::string& unit, Function<void(Ending)> ended) = 0;
    virtual void Hide(const std::string&) {}
};

/// Keeps an ad loaded for every unit of a network and shows the one that pays most.
///
///     AdsManager::Instance().Use(std::make_unique<SomeNetwork>(), {{"a unit"}, {"another", AdFormat::Banner}});
///
/// A window asks for a video with `Video::Ask`. If the network has none or fails, the game shows its own. All other ads
/// are switched off by default (core/Switches.h).
class AdsManager final : public ComponentSingleton<AdsManager> {
public:
    struct Unit {
        std::string name;
        AdFormat format = AdFormat::Video;
    };
    /// Call this once, when the game starts.
    void Use(std::unique_ptr<AdNetworkAdapter> adapter, std::vector<Unit> units);
    void Show(std::shared_ptr<Video::Request> request) { Run(Serve(std::move(request))); }

    /// Shows the ads of the page that the player is on now, and hides those of the previous page.
    static void SetPage(std::string_view page);
    /// Does nothing while a video is running.
    static void ShowInterstitial();

    /// Not used yet. Networks call this when the player taps an ad.
    void LogTap(std::string_view unit) const;

private:
    struct Slot : Unit {
        std::optional<double> price{}; ///< what the loaded ad will earn; nullopt: none is loaded
        int failures = 0;              ///< failed attempts in a row
        bool isOnPage = false;
    };
    void Load(Slot& slot);
    Slot* HighestPaying(AdFormat format);
    static bool ShowHighestPaying(AdFormat format); ///< returns false if no such ad is loaded
    void HideFromPage();
    Routine Play(Slot& slot, Function<void(AdNetworkAdapter::Ending)> then);
    Routine Serve(std::shared_ptr<Video::Request> request);

    std::shared_ptr<Video::Request> current; ///< kept so that quitting the game doesn't report a failed video
    std::unique_ptr<AdNetworkAdapter> network;
    std::vector<Slot> slots;
};
