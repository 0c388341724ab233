/*
 * Puts made-up networks in the place of a real one and checks what the game does with their
 * answers. AdsManager owns the network it is given, calls Load to learn the price of a unit and
 * Show to run the ad; SomeNetwork answers both before it returns. The tests steer it through a
 * State and then look at rewards, failure reasons, counters and the event log. The last tests
 * cover how AdRevenue reports milestones and sorts prices and devices into groups.
 */
#include "services/AdsManager.h"

#include "data/RecordData.h"
#include "data/SongTable.h"
#include "level_ui/RewardBreakWnd.h"
#include "services/AdRevenue.h"
#include "support/Play.h"

namespace {

using Ending = AdNetworkAdapter::Ending;

/// An ad network that has an ad for each unit in `prices`. The test sets how the ads end.
struct SomeNetwork final : AdNetworkAdapter {
    // Kept by the test, because the network itself is handed over to AdsManager. The network holds
    // a reference, so the state must exist for as long as the network is used.
    struct State {
        std::map<std::string, double> prices;
        Ending ending = Ending::Watched;
        int loads = 0;
        std::string shown{};
    };
    explicit SomeNetwork(State& state) : state(state) {}

    // Answers at once with the unit's price, or with nothing if `prices` lacks the unit. Requests
    // without an ad count as loads too.
    void Load(const std::string& unit, Function<void(std::optional<double>)> loaded) override {
        ++state.loads;
        auto found = state.prices.find(unit);
        loaded(found == state.prices.end() ? std::nullopt : std::optional(found->second));
    }
    // The tap is logged before the ad ends, so adi_click comes ahead of adi_show_success in the
    // expected events.
    void Show(const std::string& unit, Function<void(Ending)> ended) override {
        state.shown = unit;
        AdsManager::Instance().LogTap(unit);
        ended(state.ending);
    }
    State& state;
};

TEST_F(Play, VideosComeFromTheNetworkIfItHasSome) {
    const struct {
        const char* what;
        std::map<std::string, double> prices;
        Ending ending;
        std::string shown, answer; ///< after 4.5 seconds, when the game's own video would still be running
    } cases[] = {
        {"the highest-paying video is watched", {{"calm", 0.1}, {"dear", 0.5}}, Ending::Watched, "dear", "paid"},
        {"left before its end", {{"calm", 0.1}}, Ending::Left, "calm", "video_closed"},
        {"the video fails", {{"calm", 0.1}}, Ending::Failed, "calm", ""},
        {"there is no video", {}, Ending::Watched, "", ""},
    };
    for (auto& one : cases) {
        SCOPED_TRACE(one.what);
        SomeNetwork::State state{.prices = one.prices, .ending = one.ending};
        Start();
        // "calm" is listed first, so if "dear" is shown, its price of 0.5 against 0.1 has decided
        // and not the order.
        AdsManager::Instance().Use(std::make_unique<SomeNetwork>(state), {{"calm"}, {"dear"}});
        auto asker = SceneObject::New("asker");
        std::string answer;
        // Both handlers add to one string, so it shows which of them ran and whether one ran
        // twice, as in "paidpaid".
        Video::Ask(*asker, RewardAdType::FreeDiamonds, "test",
                   {.pay = [&] { answer += "paid"; }, .failed = [&](std::string_view reason) { answer += reason; }});
        Wait(4.5f);
        EXPECT_EQ(one.shown, state.shown);
        EXPECT_EQ(one.answer, answer);
        EXPECT_EQ(one.answer.empty(), bool(RewardBreakWnd::Instance()))
            << "without a video from the network, the game shows its own";
        EXPECT_FALSE(WindowRegistry::Find("EmptyForLoadingWnd")) << "the waiting window has closed";
        // This makes 10 seconds in all, enough for the game's own video to end and pay. In the
        // other cases no second answer may follow.
        Wait(5.5f);
        EXPECT_EQ(one.answer.empty() ? "paid" : one.answer, answer);
    }
}

TEST_F(Play, ASilentNetworkStillPaysTheReward) {
    struct Silent final : AdNetworkAdapter {
        void Load(const std::string&, Function<void(std::optional<double>)> loaded) override { loaded(1); }
        // Keeps the callback without calling it, so the game doesn't hear how the ad ended and has
        // to pay by itself within the 16 seconds below.
        void Show(const std::string&, Function<void(Ending)> ended) override { kept = std::move(ended); }
        Function<void(Ending)> kept;
    };
    Start();
    AdsManager::Instance().Use(std::make_unique<Silent>(), {{"calm"}});
    auto asker = SceneObject::New("asker");
    int rewards = 0;
    Video::Ask(*asker, RewardAdType::FreeDiamonds, "test", {.pay = [&] { ++rewards; }});
    Wait(16);
    EXPECT_EQ(1, rewards);

    int failures = 0;
    Video::Ask(UIRoot::Instance(), RewardAdType::FreeDiamonds, "test",
               {.pay = [] {}, .failed = [&](auto) { ++failures; }});
    // Ends the game while the second video is still waiting for its ending.
    Loop::Reset();
    EXPECT_EQ(0, failures) << "quitting isn't a failure";
}

TEST_F(StartedGame, InterstitialsAreLoggedAndCounted) {
    const struct {
        const char* what;
        std::map<std::string, double> prices;
        Ending ending;
        std::vector<std::string> events;
        int count;
    } cases[] = {
        {"closed by the player",
         {{"calm", 0.1}},
         Ending::Left,
         {"adi_request", "adi_should_show", "adi_click", "adi_request", "adi_show_success", "adi_show_1",
          "adi_request_success"},
         1},
        {"the network fails",
         {{"calm", 0.1}},
         Ending::Failed,
         {"adi_request", "adi_should_show", "adi_click", "adi_request", "adi_request_success"},
         0},
        {"none is loaded", {}, Ending::Watched, {"adi_request_fail", "adi_should_show", "load_adi_fail"}, 0},
    };
    for (auto& one : cases) {
        SCOPED_TRACE(one.what);
        SomeNetwork::State state{.prices = one.prices, .ending = one.ending};
        Start([this] { Files::Remove(folder.path / "events.log"); });
        AdsManager::Instance().Use(std::make_unique<SomeNetwork>(state), {{"calm", AdFormat::Interstitial}});
        // The day's count goes on from case to case, so only the difference can be checked.
        const int before = RecordData::GetTodaysInt("DailyIntersShowCount");
        AdsManager::ShowInterstitial();
        Step();
        EXPECT_EQ(one.count, RecordData::GetTodaysInt("DailyIntersShowCount") - before);
        std::vector<std::string> events;
        const std::string all = *Files::Read(folder.path / "events.log");
        // Finds each event by its "adi_" and goes back to the opening quote, so that
        // "load_adi_fail" is caught whole and not as "adi_fail".
        for (size_t at = 0; (at = all.find("adi_", at)) != all.npos; ++at) {
            const size_t start = all.rfind('"', at) + 1;
            events.push_back(all.substr(start, all.find('"', at) - start));
        }
        EXPECT_EQ(one.events, events);
    }
}

TEST_F(StartedGame, ANetworkWithoutVideosIsAskedLessAndLessOften) {
    Start();
    SomeNetwork::State state;
    AdsManager::Instance().Use(std::make_unique<SomeNetwork>(state), {{"calm"}});
    std::vector<int> loads; // the network is asked after 0, 1, 3, 7 … 127 seconds, and once more right after that
    // The pauses between requests double from 1 to 64 seconds. These waits add up to 0.5, 1.5, 3.5
    // and so on to 127.5, so each look comes half a second after a request is due.
    for (float seconds : {0.5f, 1.0f, 2.0f, 4.0f, 8.0f, 16.0f, 32.0f, 64.0f}) {
        Wait(seconds);
        loads.push_back(state.loads);
    }
    EXPECT_EQ((std::vector{1, 2, 3, 4, 5, 6, 7, 9}), loads);
}

TEST_F(StartedGame, TheEventLogReportsAdRevenueMilestones) {
    const auto events = [this] {
        std::vector<std::string> found;
        const std::string all = Files::Read(folder.path / "events.log").value_or("");
        for (size_t at = 0; (at = all.find("\"ad_revenue", at)) != all.npos;) {
            // Skips the quote and the 10 characters of "ad_revenue", so "ad_revenue_0.01" becomes
            // "_0.01" and the plain event becomes "".
            const size_t end = all.find('"', ++at);
            found.push_back(all.substr(at + 10, end - at - 10));
        }
        return found;
    };
    Start();
    Files::Remove(folder.path / "events.log");
    // The rows share a running total, so their order matters. After the first four it is 0.0005 +
    // 0.012 + 0.005 + 0.14 = 0.1575, which passes 0.1 and 0.15 and brings two "_ever_" events. The
    // next row lifts it to 1.1575 and brings the steps from 0.2 to 0.8; later rows expect no more
    // of them.
    const struct {
        double earned;
        std::vector<std::string> reported;
        const char* country = "";
    } cases[] = {
        {0.0005, {""}},
        {0.012, {"", "_0.01", "_0.001"}},
        {0.005, {"", "_0.001"}},
        {0.14, {"", "_0.01", "_0.05", "_0.1", "_0.001", "_ever_0.1", "_ever_0.15"}},
        {1.0,
         {"_odd", "_0.01", "_0.05", "_0.1", "_0.001", "_ever_0.2", "_ever_0.25", "_ever_0.3", "_ever_0.35", "_ever_0.4",
          "_ever_0.45", "_ever_0.5", "_ever_0.55", "_ever_0.6", "_ever_0.65", "_ever_0.7", "_ever_0.75", "_ever_0.8"}},
        {4.5, {"_odd", "_odd", "_odd", "_odd", "_odd"}},
        {0.0005, {""}, "US"},
        {0.08, {"", "_top_50", "_0.01", "_0.05", "_0.001"}, "US"},
    };
    for (auto& one : cases) {
        SongTable::playerRegion->address = one.country;
        AdRevenue::Add(one.earned);
        EXPECT_EQ(one.reported, events()) << one.earned;
        Files::Remove(folder.path / "events.log");
    }
}

TEST(AdRevenueTest, PricesAreGroupedIntoBands) {
    // Bands are 0.01 wide up to 0.05, with everything higher in band 6 and negative prices in band
    // 1. The values lie beside the limits, because a double can't hold 0.01 exactly.
    const std::pair<double, int> cases[] = {{-1, 1},    {0, 1},     {0.0099, 1}, {0.0101, 2}, {0.025, 3},
                                            {0.035, 4}, {0.045, 5}, {0.0501, 6}, {7e9, 6}};
    for (auto [price, band] : cases) EXPECT_EQ(band, AdRevenue::Band(price)) << price;
}

TEST(AdRevenueTest, DevicesAreGroupedByMemory) {
    // Both limits, 3072 and 7168, belong to the middle class.
    const std::pair<int, const char*> cases[] = {
        {0, "low"}, {3071, "low"}, {3072, "middle"}, {7168, "middle"}, {7169, "high"}};
    for (auto [megabytes, name] : cases) EXPECT_EQ(name, AdRevenue::MemoryClass(megabytes)) << megabytes;
}

} // namespace
