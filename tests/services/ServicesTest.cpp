#include "content/Festival.h"
#include "core/Switches.h"
#include "core/Windows.h"
#include "engine/object/SceneObject.h"
#include "services/EventLog.h"
#include "services/Video.h"
#include "support/StartedGame.h"

namespace {

/// Stands in for the window that shows a video, so that the test can end the video.
struct BreakKeeper final : Windows::Keeper {
    explicit BreakKeeper(std::shared_ptr<Video::Request>& request) : request(request) {}
    bool Open(std::string_view, Function<void()>) override {
        request = Video::Running();
        return true;
    }
    void Close(std::string_view) override {}
    void CloseAll(std::initializer_list<std::string_view>) override {}
    std::shared_ptr<Video::Request>& request;
};

TEST_F(StartedGame, EachVideoEndsWithOneRewardOrOneFailure) {
    ignoresWarnings = true;
    Start();
    auto asker = SceneObject::New("asker");
    int failures = 0, rewards = 0;
    auto ask = [&] {
        return Video::Ask(*asker, RewardAdType::Continue, "test",
                          {.pay = [&] { ++rewards; }, .failed = [&](auto) { ++failures; }});
    };
    Windows::Use(nullptr);
    ask();
    EXPECT_EQ(1, failures) << "no window shows the video";

    std::shared_ptr<Video::Request> request;
    Windows::Use(std::make_unique<BreakKeeper>(request));
    ask();
    EXPECT_FALSE(ask()) << "there is only one video at a time";
    asker->Destroy(); // players get their reward even if the window that offered it has closed
    request->Reward();
    request->Reward();
    request.reset();
    asker = SceneObject::New("asker");
    EXPECT_EQ(1, rewards);
    ask();
    request.reset(); // the player left early
    EXPECT_EQ(1, rewards);
    EXPECT_EQ(2, failures);
    Windows::Use(nullptr);
}

TEST_F(StartedGame, TheEventLogStaysSmall) {
    Start();
    for (int i = 0; i < 2500; ++i) EventLog::AddForSong("filler", i, {{"text", std::string(1000, 'x')}});
    uint64_t all = 0;
    for (auto& file : Files::List(folder.path, "events*")) all += *Files::Length(file);
    EXPECT_LT(all, 1'010'000u);
    EXPECT_NE(std::string::npos, Files::Read(folder.path / "events.log")->find("\"song\":2499"));
}

TEST_F(StartedGame, ASwitchCanMoveTheEndOfTheFestival) {
    const auto start = [this] { Start([] { Calendar::Set(Calendar::At(2026, 6, 1)); }); };
    start();
    const auto usual = Calendar::At(2026, 12, 26, 23, 59, 59);
    EXPECT_EQ(usual, Festival::End());
    EXPECT_EQ(Calendar::At(2026, 12, 6), Festival::Begin());
    for (auto [text, end] : {std::pair("2024_12_26_23_59_59", Calendar::At(2024, 12, 26, 23, 59, 59)),
                             {"2024_12", usual},
                             {"2024_12_26_23_59_59_1", usual},
                             {"soon", usual}}) {
        Files::Write(folder.path / "remote.json", fmt::format(R"({{"Xmas_Over_Time": "{}"}})", text));
        start();
        EXPECT_EQ(end, Festival::End()) << text;
    }
}

TEST_F(StartedGame, AFaultySwitchAffectsNoOthers) {
    Files::Write(folder.path / "remote.json",
                 R"({"prizeCardFeature": "yes", "needInsertCard": true, "shopfeature": false, "Xmas_Over_Time": 7})");
    Start();
    const auto& now = Switches::Now();
    EXPECT_TRUE(now.needInsertCard);
    EXPECT_FALSE(now.prizeCardFeature);
    EXPECT_TRUE(now.shopFeature) << "the names of switches are case-sensitive";
    EXPECT_TRUE(WasLogged("unknown switch \"shopfeature\""));
    EXPECT_EQ("", now.Xmas_Over_Time);
    EXPECT_TRUE(WasLogged("prizeCardFeature"));
    EXPECT_TRUE(WasLogged("Xmas_Over_Time"));
}

} // namespace
