#pragma once
#include "core/Singletons.h"
#include "services/Video.h"

#include <optional>
#include <string>
#include <vector>

/// Where the advertising network of a phone plugs in. A computer has none: there every video is a break of the game's
/// own. Both answers come on the thread of the game, at once or later, and once.
class AdNetworkAdapter {
public:
    virtual ~AdNetworkAdapter() = default;

    /// Fetches a video of this unit and tells what it will earn; nothing when none has come.
    virtual void Load(const std::string& unit, Function<void(std::optional<double> price)> loaded) = 0;

    enum class Ending { Watched, Left, Failed };
    /// Plays it. The game is in the background meanwhile, so it stands still and is silent.
    virtual void Show(const std::string& unit, Function<void(Ending)> ended) = 0;
};

/// Keeps a video of each unit ready and shows the one that earns most.
///
///     AdsManager::Instance().Use(std::make_unique<SomeNetwork>(), {"a unit", "another"}); // once, at the start
///
/// Screens go on asking `Video::Ask`. Where the network has nothing, or fails, the game's own break takes its place.
/// Advertisements that nobody has asked for have no place in this game.
class AdsManager final : public ComponentSingleton<AdsManager> {
public:
    void Use(std::unique_ptr<AdNetworkAdapter> adapter, std::vector<std::string> unitNames);
    void Show(std::shared_ptr<Video::Request> request) { Run(Serve(std::move(request))); }

private:
    struct Unit {
        std::string name;
        std::optional<double> price{}; ///< of the video that is ready
        int failures = 0;              ///< since the last one came
    };
    void Load(Unit& unit);
    Unit* Dearest();
    Routine Serve(std::shared_ptr<Video::Request> request);

    std::shared_ptr<Video::Request> current; ///< kept until the game ends, or quitting would report a failed video
    std::unique_ptr<AdNetworkAdapter> network;
    std::vector<Unit> units;
};
