/*
 * Asks for videos and checks when a reward is paid and which reason a failure gives, then opens
 * the video window many times to see which songs it advertises.
 */
#include "level_ui/RewardBreakWnd.h"

#include "data/SongRecord.h"
#include "services/Video.h"
#include "support/Play.h"

TEST_F(Play, AVideoPaysOnceAndOnlyAtItsEnd) {
    Start();
    WindowRegistry::CloseAll();
    auto asker = SceneObject::New("asker");
    int rewards = 0;
    std::string reasons;
    auto ask = [&] {
        Video::Ask(*asker, RewardAdType::FreeDiamonds, "test",
                   {.pay = [&] { ++rewards; }, .failed = [&](std::string_view reason) { reasons += reason; }});
    };
    // The event happens one second into the video. A second request meanwhile neither pays again
    // nor reports a failure.
    const struct {
        const char* what;
        std::function<void()> happens;
        int pays;
        std::string says;
    } cases[] = {
        {"watched", [] {}, 1, ""},
        {"left", [&] { Tap(*RewardBreakWnd::Instance()->btnClose); }, 0, "video_closed"},
        {"closed with everything else", [] { WindowRegistry::CloseAll(); }, 0, "video_failed"},
        {"asked for twice", ask, 1, ""},
    };
    for (auto& one : cases) {
        // The callbacks write to these variables by reference, so they must be cleared before the
        // next request.
        rewards = 0;
        reasons.clear();
        ask();
        Wait(1);
        one.happens();
        // At 4.5 seconds the video is still running, and by 6.5 it must have paid and closed its
        // window.
        Wait(3.5f);
        EXPECT_EQ(0, rewards) << one.what << ": too early";
        Wait(2);
        EXPECT_EQ(one.pays, rewards) << one.what;
        EXPECT_EQ(one.says, reasons) << one.what;
        EXPECT_FALSE(RewardBreakWnd::Instance()) << one.what;
    }
}

TEST_F(Play, VideosShowLockedSongsOnceTheOthersHaveBeenPlayed) {
    Start();
    // The bool becomes a count: 1 for unlocked songs and 0 for locked ones.
    for (auto* song : SongTable::Instance().Listed()) RecordOf(*song).timesPlayed = song->IsUnlocked();
    size_t songs = 0;
    for (size_t i = 0; i < 4 * SongTable::Instance().Listed().size(); ++i) {
        WindowRegistry::CloseAll(); // each new window chooses again what to advertise
        WindowRegistry::ShowSample("RewardBreakWnd");
        const auto* shown = RewardBreakWnd::Instance()->box->song(); // nullptr if the window advertises a ball
        if (!shown) continue;
        ++songs;
        EXPECT_EQ(0, RecordOf(*shown).timesPlayed) << shown->Name;
    }
    // Not every window shows a song, so this also proves that the check above ran often enough, in
    // more than a quarter of the windows.
    EXPECT_GT(songs, SongTable::Instance().Listed().size());
}
