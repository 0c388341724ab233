#pragma once
#include "services/AdsManager.h"

/// Stands in for an advertising network: advertises the game's own songs and balls. Use it to see what a page looks
/// like with ads before there is a real network.
class HouseAds final : public AdNetworkAdapter {
public:
    /// Makes this the game's network, unless there is one already.
    static void PlugIn();

    void Load(const std::string& unit, Function<void(std::optional<double> price)> loaded) override;
    void Show(const std::string& unit, Function<void(Ending)> ended) override;
    void Hide(const std::string&) override;
};
