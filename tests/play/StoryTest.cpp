/*
 * Plays through a new player's first three songs with simulated fingers, including falls, a pause,
 * a revival by video, two results and the way home. At each stage Remember() notes the important
 * values and copies the saves. At the end ExpectRemembered() starts the game from each copy and
 * expects the same values again. It resets the running game, so it has to come after everything
 * else.
 */
#include "content/Songs.h"
#include "core/Counters.h"
#include "core/Tutorial.h"
#include "data/PlayerAccount.h"
#include "data/SongRecord.h"
#include "engine/input/Input.h"
#include "engine/object/Hooks.h"
#include "engine/object/Scenes.h"
#include "engine/store/Store.h"
#include "home/LevelUpWnd.h"
#include "home/MainUIWnd.h"
#include "level_ui/GuideWnd.h"
#include "level_ui/InGameWnd.h"
#include "level_ui/PauseWnd.h"
#include "level_ui/PrepareWnd.h"
#include "level_ui/ReviveWnd.h"
#include "level_ui/RewardBreakWnd.h"
#include "level_ui/SettlementWndNew.h"
#include "settings/TipsWnd.h"
#include "support/Visitor.h"

#include <map>

namespace {

using Saved = std::map<std::string, int>;

/// A new player who uses only their fingers.
struct NewPlayer : Visitor {
    /// Presses with two fingers at once, and again while the next window fades in.
    void TapImpatiently(const Control& control) {
        // The place is worked out once, before the first tap, because that tap may close the
        // window. The second tap then hits whatever has appeared there. Both fingers go down
        // before either is lifted, and no time passes in between.
        const vec2 place = Canvas::ToPixels(control.rect().inCanvas().middle());
        for (int time = 0; time < 2; ++time) {
            for (auto kind : {InputEvent::Press, InputEvent::Release})
                for (int finger : {1, 2}) Input::Feed({.kind = kind, .finger = finger, .position = place});
            Wait(0.1f);
        }
    }
    // Lets an Autopilot hold the finger until the condition is met. A large offCentre makes it
    // steer past the blocks, which is how the test falls on purpose.
    void Steer(const std::function<bool()>& until, float offCentre = 0) {
        auto hand = SceneObject::New("hand");
        hand->Add<Autopilot>().offCentre = offCentre;
        EXPECT_TRUE(WaitUntil(until)) << log;
        hand->Destroy();
        const auto fingers = Input::Fingers(); // to lift the finger where it is
        // Without this release the finger would stay down after the autopilot is gone. Lifting it
        // at its last position avoids a sudden movement, and the Step() lets the game handle it.
        Input::Feed({.kind = InputEvent::Release, .position = fingers.empty() ? vec2(0) : fingers[0].position});
        Step();
    }
    void Steer(float seconds) {
        ASSERT_TRUE(WaitUntil([] { return performance()->IsPlaying(); }, 5)) << log;
        // Measures on the clock of the performance, so the song itself has to advance by this many
        // seconds.
        const double end = performance()->clock.seconds + seconds;
        Steer([=] { return performance()->clock.seconds > end; });
        EXPECT_TRUE(performance()->IsPlaying());
        ExpectInTime();
    }

    // Collects everything that has to survive a restart. Flags become 0 or 1, so that one map
    // comparison covers all values and a failure prints them together.
    static Saved Values() {
        const SongData* song = SongTable::Instance().FindBySortId(1);
        const SongData* next = SongTable::Instance().FindBySortId(2);
        Saved values{{"diamonds", PlayerAccount::diamonds},
                     {"diamonds ever", PlayerAccount::diamondsEver},
                     {"coins", PlayerAccount::reviveCoins},
                     {"stars", PlayerAccount::stars},
                     {"stars since level-up", PlayerAccount::starsSinceLevelUp},
                     {"level", PlayerAccount::level},
                     {"tutorial", Tutorial::IsUnfinished()},
                     {"guide", bool(GuideWnd::Instance())},
                     {"last song", Songs::lastPlayed},
                     {"results", Counters::resultsShown},
                     {"videos", PlayerAccount::videosRequested}};
        for (auto* one : {song, next}) {
            values["score of " + one->Name] = RecordOf(*one).best();
            values["stars of " + one->Name] = RecordOf(*one).stars;
        }
        return values;
    }
    /// Plays for another second and copies the saves, as if the game had been killed.
    void Remember(const std::string& when) {
        if (game() && performance()->IsPlaying())
            Steer(1);
        else
            Wait(1);
        Store::Flush(); // the game does this within a second of real time
        // The members are initialised in order: the new OwnFolder first redirects the saves, then
        // Values() reads the state of the running game. The next line has to point the saves back,
        // or the game would go on saving into the copy.
        Moment moment{when, std::make_unique<OwnFolder>(), Values()};
        Files::SetSavesFolder(folder.path); // a new OwnFolder takes its place
        std::filesystem::copy(folder.path, moment.folder->path, std::filesystem::copy_options::recursive);
        moments.push_back(std::move(moment));
    }
    void ExpectRemembered() {
        for (auto& moment : moments) {
            Loop::Reset();
            Files::SetSavesFolder(moment.folder->path);
            Start();
            EXPECT_EQ(moment.values, Values()) << moment.when;
            // A player who hasn't finished the tutorial must land in the level again, and all
            // others must not.
            EXPECT_EQ(moment.values["tutorial"] == 1, Scenes::IsLoaded("level")) << moment.when;
        }
        Loop::Reset(); // the game is still saving, and the folder is about to be deleted
        Store::Flush();
    }

    // Owns its copy of the saves, which therefore lasts until the restart in ExpectRemembered().
    struct Moment {
        std::string when;
        std::unique_ptr<OwnFolder> folder;
        Saved values;
    };
    std::vector<Moment> moments;
};

} // namespace

TEST_F(NewPlayer, KeepsAllProgressIfTheGameIsKilled) {
    Start();
    auto guide = WaitFor<GuideWnd>();
    Remember("before the first touch");

    TapImpatiently(*guide->btnGo);
    // Steers nine units off centre until the player falls, then expects the run to resume by
    // itself, without a ReviveWnd and with all three lives.
    const auto fall = [this] { // a fall doesn't end the first song
        Steer([] { return performance()->state == Performance::State::Falling; }, 9);
        ASSERT_TRUE(WaitUntil([] { return performance()->state == Performance::State::Resuming; }, 1.5f));
        Wait(0.1f);
        EXPECT_FALSE(ReviveWnd::Instance());
        EXPECT_TRUE(InGameWnd::Instance()->steeringHint->isActive() || TipsWnd::Instance())
            << "a hint explains how to steer";
        EXPECT_EQ(3, game()->run.score.lives);
    };
    fall(); // misses the very first block
    Steer(8);
    Remember("in the first song");
    // With the first one this makes four falls, more than the three lives, so falls in the first
    // song can't be using them up.
    for (int i = 0; i < 3; ++i) fall();
    Steer(5);
    // Noted before the song ends. The account must then grow by exactly the reward that the result
    // window shows.
    int diamonds = PlayerAccount::diamonds;
    Hooks::Focus(false); // switching to another program pauses the song
    Wait(3);
    Hooks::Focus(true);
    TapImpatiently(*WaitFor<PauseWnd>()->btnContinue);
    Steer([] { return bool(SettlementWndNew::Instance()); });

    auto result = WaitFor<SettlementWndNew>();
    // Gives the reward time to count up to its final value before it is read.
    Wait(4);
    EXPECT_GT(result->reward->value, 0);
    EXPECT_EQ(diamonds + result->reward->value, PlayerAccount::diamonds);
    Remember("at the first result");
    const SongData* first = game()->level.song;
    // Either of two buttons can lead on, so the test presses the one that is shown.
    TapImpatiently(*result->btnNext[result->btnNext[0]->isShown() ? 0 : 1]);

    auto prepare = WaitFor<PrepareWnd>();
    EXPECT_NE(first, game()->level.song);
    Remember("before the second song");
    TapImpatiently(*prepare->tapArea);
    // In the second song the same kind of fall does bring up the ReviveWnd.
    Steer([] { return bool(ReviveWnd::Instance()); }, 9);
    TapImpatiently(*WaitFor<ReviveWnd>()->btnContinue);
    WaitFor<RewardBreakWnd>();
    Remember("during the video");
    ASSERT_TRUE(WaitUntil([] { return !RewardBreakWnd::Instance(); }, 6));
    EXPECT_FALSE(ReviveWnd::Instance());
    EXPECT_EQ(3, game()->run.score.lives);
    Steer(6);
    // Noted again, because the first result has been paid since the last time.
    diamonds = PlayerAccount::diamonds;
    TapImpatiently(*InGameWnd::Instance()->btnPause);
    Remember("in a pause");
    TapImpatiently(*WaitFor<PauseWnd>()->btnContinue);
    Steer(3);
    TapImpatiently(*InGameWnd::Instance()->btnPause);
    // Leaving from the pause also leads to a result, which has to pay what it shows, just as a
    // completed song does.
    TapImpatiently(*WaitFor<PauseWnd>()->btnBack);
    result = WaitFor<SettlementWndNew>();
    Wait(4);
    EXPECT_EQ(diamonds + result->reward->value, PlayerAccount::diamonds);
    Remember("at the second result");
    TapImpatiently(*result->btnHome);

    WaitFor<MainUIWnd>();
    Remember("at home");
    auto news = WaitFor<LevelUpWnd>(); // shows the song that the new player level has unlocked
    Wait(2);
    TapImpatiently(*news->btnPlay);
    TapImpatiently(*WaitFor<PrepareWnd>()->tapArea);
    Steer(3);
    Remember("in the third song");
    ExpectRemembered();
}
