/*
 * Starts the game with a prepared date, log or set of switches and checks what its services make
 * of them. The video test replaces the keeper of windows, so that it holds the running request and
 * can end it by hand. The log tests read the files that the game has written. The switch tests
 * work the other way round: they write remote.json, start the game, and compare the switches and
 * warnings with the defaults.
 */
#include "content/Festival.h"
#include "core/Switches.h"
#include "core/Tutorial.h"
#include "data/SongTable.h"
#include "engine/object/SceneObject.h"
#include "flow/GameFlowManager.h"
#include "services/EventLog.h"
#include "services/Video.h"
#include "support/Play.h"

namespace {

/// Stands in for the window that shows a video, so that the test can end the video.
struct BreakKeeper final : Windows::Keeper {
    explicit BreakKeeper(std::shared_ptr<Video::Request>& request) : request(request) {}
    // Claims that a window has opened and shares the running request with the test. From then on
    // Reward pays the player, and letting go of the pointer without it counts as leaving early.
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
    // Without a keeper no window can open, so the request fails at once.
    Windows::Use(nullptr);
    ask();
    EXPECT_EQ(1, failures) << "no window shows the video";

    std::shared_ptr<Video::Request> request;
    Windows::Use(std::make_unique<BreakKeeper>(request));
    ask();
    // A refused request calls neither handler: the two failures counted at the end are the one
    // above and the early leave.
    EXPECT_FALSE(ask()) << "there is only one video at a time";
    asker->Destroy(); // players get their reward even if the window that offered it has closed
    request->Reward();
    // A second reward must change nothing, and neither must letting go of the request after it.
    request->Reward();
    request.reset();
    // `ask` holds `asker` by reference, so it uses the new object from here on.
    asker = SceneObject::New("asker");
    EXPECT_EQ(1, rewards);
    ask();
    request.reset(); // the player left early
    EXPECT_EQ(1, rewards);
    EXPECT_EQ(2, failures);
    // The keeper refers to the local `request`, so it has to go before that variable does.
    Windows::Use(nullptr);
}

TEST_F(StartedGame, TheEventLogStaysSmall) {
    Start();
    // This makes at least 2.5 million characters, so old entries must be dropped to stay within
    // the limit below, while the newest has to remain.
    for (int i = 0; i < 2500; ++i) EventLog::AddForSong("filler", i, {{"text", std::string(1000, 'x')}});
    uint64_t all = 0;
    for (auto& file : Files::List(folder.path, "events*")) all += *Files::Length(file);
    EXPECT_LT(all, 1'010'000u);
    EXPECT_NE(std::string::npos, Files::Read(folder.path / "events.log")->find("\"song\":2499"));
}

TEST_F(Play, TheEventLogCoversAVisit) {
    Start([] {
        Tutorial::Skip();
        Calendar::Set(Calendar::At(2026, 12, 31));
    });
    // The second start falls on the next day, which brings get_open_2nd and entries whose
    // first_day is false.
    Start([] { Calendar::Set(Calendar::At(2027, 1, 1)); });
    auto asker = SceneObject::New("asker");
    Video::Ask(*asker, RewardAdType::FreeDiamonds, "test", {.pay = [] {}});
    Wait(6);
    GameFlowManager::EnterGame({.song = SongTable::Instance().Find(1007)});
    ASSERT_TRUE(WaitUntil([] { return game() && !WindowRegistry::Find("LoadingWnd"); }, 10));
    const auto events = Files::Read(folder.path / "events.log").value_or("");
    // `[^}]*` can't run past a closing brace, which ties the place or song to the event named
    // before it.
    for (const char* event : {R"("RAM","first_day":false)", R"("boot_InitUIRoot")", R"("boot_InitAds")",
                              R"("get_open_2nd","first_day":false)", R"("show_SongListWnd")", R"("first_MainUIWnd")",
                              R"("adv_request",[^}]*"place":"test")", R"("adv_request_success",[^}]*"place":"test")",
                              R"("adv_show_call",[^}]*"place":"test")", R"("loading_shown",[^}]*"song":1007)",
                              R"("loading_hidden",[^}]*"song":1007)"})
        EXPECT_THAT(events, testing::ContainsRegex(event));
    EXPECT_THAT(events, testing::Not(testing::HasSubstr("first_RewardBreakWnd"))) << "a video isn't a page";
}

TEST_F(StartedGame, ASwitchCanMoveTheEndOfTheFestival) {
    const auto start = [this] { Start([] { Calendar::Set(Calendar::At(2026, 6, 1)); }); };
    start();
    const auto usual = Calendar::At(2026, 12, 26, 23, 59, 59);
    EXPECT_EQ(usual, Festival::End());
    EXPECT_EQ(Calendar::At(2026, 12, 6), Festival::Begin());
    // Six numbers give a day and time, and three mean the end of that day; leading zeros are
    // optional. Two or seven numbers, a thirteenth month or a plain word leave the usual end in
    // force.
    for (auto [text, end] : {std::pair("2024_12_26_23_59_59", Calendar::At(2024, 12, 26, 23, 59, 59)),
                             {"2027_1_5_12_0_0", Calendar::At(2027, 1, 5, 12)},
                             {"2027_01_06", Calendar::At(2027, 1, 6, 23, 59, 59)},
                             {"2024_12", usual},
                             {"2024_13_26_23_59_59", usual},
                             {"2024_12_26_23_59_59_1", usual},
                             {"soon", usual}}) {
        // The file has to be written before the start to take effect.
        Files::Write(folder.path / "remote.json", fmt::format(R"({{"Xmas_Over_Time": "{}"}})", text));
        start();
        EXPECT_EQ(end, Festival::End()) << text;
        // The warning must appear exactly when the text is rejected. The comparison can stand for
        // that because no valid row gives the usual end.
        EXPECT_EQ(end == usual, WasLogged(fmt::format("\"{}\" isn't a time", text)));
    }
}

TEST_F(StartedGame, ANumberAboveZeroTurnsASwitchOn) {
    Files::Write(folder.path / "remote.json", R"({"Ad_Show_SwitchTab": 2, "shopFeature": 0, "Ad_Show_PlayCount": 3})");
    Start();
    EXPECT_TRUE(Switches::Now().Ad_Show_SwitchTab);
    EXPECT_FALSE(Switches::Now().shopFeature);
}

TEST_F(StartedGame, AFaultySwitchAffectsNoOthers) {
    // Two values have the wrong type and one name has the wrong case. Each must be reported and
    // leave the default in place, while needInsertCard still takes effect.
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
