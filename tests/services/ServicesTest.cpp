#include "core/Windows.h"
#include "services/AnalyticHelper.h"
#include "services/RemoteData.h"
#include "services/RewardAd.h"
#include "support/StartedGame.h"

namespace {

struct Asker final : Component, IAdRewarded {
    int rewards = 0;
    void OnAdRewarded() override { ++rewards; }
};

/// Shows a break, and lets the test end it.
struct BreakKeeper final : Windows::Keeper {
    explicit BreakKeeper(std::shared_ptr<RewardRequest>& request) : request(request) {}
    bool Open(std::string_view, const std::any& value) override {
        request = std::any_cast<std::shared_ptr<RewardRequest>>(value);
        return true;
    }
    void Close(std::string_view) override {}
    void CloseAll(std::initializer_list<std::string_view>) override {}
    std::shared_ptr<RewardRequest>& request;
};

TEST_F(StartedGame, ARewardedBreakAnswersExactlyOnce) {
    Start();
    auto& asker = SceneObject::New("asker")->Add<Asker>();
    int failures = 0;
    auto ask = [&] { GameFlowManager::ShowRewardAd(RewardAdType::Continue, [&](auto) { ++failures; }, asker, "test"); };
    Windows::Use(nullptr);
    ask();
    EXPECT_EQ(1, failures) << "nobody shows it";

    std::shared_ptr<RewardRequest> request;
    Windows::Use(std::make_unique<BreakKeeper>(request));
    ask();
    request->Reward();
    request->Reward();
    request.reset();
    EXPECT_EQ(1, asker.rewards);
    ask();
    request.reset(); // closed early
    EXPECT_EQ(1, asker.rewards);
    EXPECT_EQ(2, failures);
    Windows::Use(nullptr);
}

TEST_F(StartedGame, EventsStayInAFileThatDoesNotGrowForEver) {
    Start();
    for (int i = 0; i < 2500; ++i) AnalyticHelper::SendSongEvent("filler", i, {{"text", std::string(1000, 'x')}});
    uint64_t all = 0;
    for (auto& file : Files::List(folder.path, "events*")) all += *Files::Length(file);
    EXPECT_LT(all, 1'010'000u);
    EXPECT_NE(std::string::npos, Files::Read(folder.path / "events.log")->find("\"song\":2499"));
}

TEST_F(StartedGame, RemoteValuesHaveDefaultsAndBadDatesAreLongAgo) {
    Start();
    EXPECT_EQ(1, RemoteData().BannerAdShow);
    EXPECT_EQ(Calendar::At(2025, 1, 2, 23, 59, 59), GameContext::RankOverTime());
    for (const char* text : {"2024_12", "2024_12_26_23_59_59_1", "soon"}) {
        Files::Write(folder.path / "remote.json", fmt::format(R"({{"Xmas_Over_Time": "{}"}})", text));
        Start();
        EXPECT_EQ(Calendar::At(2000, 1, 1), GameContext::XmasOverTime()) << text;
    }
}

} // namespace
