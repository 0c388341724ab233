/*
 * Ends runs with chosen scores and checks the result window: its counters, hints, song cards, the
 * prize and ball windows that follow, and where its buttons lead. End() prepares this: it opens a
 * level, counts replays and scene changes, puts requests for videos into a list and ends the run.
 * The tests then let time pass with Wait, tap buttons and look at the windows and the account. A
 * requested video ends only when a test calls Reward or Fail on it. For another run in the same
 * level, tests tap Replay, wait and call EndRun themselves.
 */
#include "content/DailySongs.h"
#include "content/StarBall.h"
#include "core/Counters.h"
#include "core/Daily.h"
#include "core/Messages.h"
#include "core/Settings.h"
#include "core/Switches.h"
#include "core/Tutorial.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "data/SongRecord.h"
#include "engine/base/Numbers.h"
#include "engine/object/Scenes.h"
#include "engine/render/Screen.h"
#include "engine/sound/Sound.h"
#include "events/CardRewardWnd.h"
#include "events/SketchRateWnd.h"
#include "flow/GameFlowManager.h"
#include "flow/LoadingWnd.h"
#include "flow/SongPreview.h"
#include "level_ui/DiscoverBallWnd.h"
#include "level_ui/SettlementWndNew.h"
#include "music/AudioManager.h"
#include "services/Video.h"
#include "support/Play.h"
#include "support/RealWindows.h"
#include "ui/HintBoxWnd.h"
#include "ui/UIResourceBar.h"

namespace {

/// Collects requests for videos, so that the test can decide how they end.
struct Videos final : RealWindows {
    explicit Videos(std::vector<std::shared_ptr<Video::Request>>& asked) : asked(asked) {}
    bool Open(std::string_view name, Function<void()> show) override {
        // Only this window is held back: the running request is kept and show is dropped. Other
        // names go on to the real windows.
        if (name != "RewardBreakWnd") return RealWindows::Open(name, std::move(show));
        asked.push_back(Video::Running());
        return true;
    }
    // The list belongs to the test, so it outlives this object, and the requests after several
    // calls of End() land in the same list.
    std::vector<std::shared_ptr<Video::Request>>& asked;
};

class Result : public Play {
protected:
    /// Ends a run with this many stars, which opens the result.
    void End(int stars, int diamonds = 7, int ball = 0, float seconds = 0.6f) {
        OpenLevel(1007);
        // Both handlers are tied to the current UI root. Tests that call End() repeatedly still
        // expect a count of 1 for one tap, so a handler must not outlive its root.
        Messages::LevelRePlay.Add(UIRoot::Instance(), [this](auto) { ++replays; });
        Scenes::OnSceneReplaced().Add(UIRoot::Instance(), [this] { ++scenes; });
        Windows::Use(std::make_unique<Videos>(videos));
        Tutorial::Skip();
        performance()->clock.seconds = 1000;
        // The score has to be complete before EndRun, because the result is made from it.
        game()->run.score.stars = stars;
        game()->run.score.perfectCount = 120;
        game()->run.score.diamonds = diamonds;
        game()->run.score.foundBall = ball;
        game()->run.score.total = 12345;
        game()->EndRun();
        ASSERT_TRUE(result()) << log;
        Wait(seconds); // until the result has faded in
    }
    static Ref<SettlementWndNew> result() { return SettlementWndNew::Instance(); }
    // The window holds these buttons twice. The second is returned whenever the first is hidden,
    // without a check that it is shown itself. The reference is good only as long as the window
    // exists.
    static const Button& Shown(const std::array<Ref<Button>, 2>& same) { return *same[same[0]->isShown() ? 0 : 1]; }
    static const Button& Next() { return Shown(result()->btnNext); }
    static const Button& Replay() { return Shown(result()->btnReplay); }
    // Returns an empty Ref if all recommended songs are unlocked, so check it before use.
    static Ref<UISongItem> FirstLocked() {
        for (auto& card : result()->recommendList->object().AllBelow<UISongItem>())
            if (!card->song()->IsUnlocked()) return card;
        return {};
    }

    std::vector<std::shared_ptr<Video::Request>> videos;
    // These keep counting across calls of End(), which doesn't reset them. Tests set them to 0
    // where only the next step matters.
    int replays = 0, scenes = 0;
};

TEST_F(Result, ShowsTheRewardAndCountsItUp) {
    // The short wait of 0.1 seconds catches the window before the stars light up and the diamonds
    // arrive.
    End(3, 7, 0, 0.1f);
    const auto bar = result()->object().Below<UIResourceBar>();
    // The account already holds the reward of 307 at this point, while the bar still shows the
    // amount without it.
    const int diamonds = PlayerAccount::diamonds;
    EXPECT_EQ(Numbers::Text(diamonds - 307), bar->gems->count->text) << "the counter waits for the diamonds to arrive";
    EXPECT_FALSE(result()->star[0]->lit->isShown());
    Wait(5);
    EXPECT_EQ(12345, result()->score->value);
    EXPECT_EQ(307, result()->reward->value);
    for (auto& star : result()->star) EXPECT_TRUE(star->lit->isShown());
    EXPECT_EQ(Numbers::Text(diamonds), bar->gems->count->text);
    EXPECT_EQ("3", bar->stars->count->text);
}

// The first run only brings up the level. The hint is checked in a second one, after the counter
// and the record have been set to known values.
TEST_F(Result, SaysThatOneStarIsMissing) {
    End(2);
    Tap(Replay());
    Wait(1);
    Counters::resultsShown = 10; // beginners see another hint
    RecordOf(*game()->level.song).best() = 0;
    game()->run.score.stars = 2;
    game()->EndRun();
    Wait(0.6f);
    EXPECT_TRUE(result()->bestWord->isShown());
    EXPECT_EQ("@one_star_more", result()->bestWord->text);
}

TEST_F(Result, SaysOnceThatTheGoalIsBeaten) {
    End(2);
    // Both scores are above 60,000, but only the first run to pass it may say so; 80000 comes too
    // late.
    for (const int score : {73180, 80000}) {
        Tap(Replay());
        Wait(1);
        game()->run.score.total = score;
        game()->EndRun();
        Wait(0.6f);
        EXPECT_EQ(score == 73180, result()->bestWord->text == "You beat 60,000") << score;
    }
}

TEST_F(Result, PlaysMusicOnlyWhileItIsSwitchedOn) {
    End(3);
    Wait(6); // until all other sounds have ended
    for (const bool isOn : {true, false}) {
        Settings::isMusicOn = isOn;
        Wait(0.5f);
        // The loudest sample decides: a peak of up to 0.001 counts as silence. The half second
        // before it gives the switch time to take effect.
        EXPECT_EQ(isOn, std::ranges::max(Sound::LastOutput()) > 0.001f);
    }
}

TEST_F(Result, StarsAndSnowflakesAreAddedToTheirCounters) {
    End(2);
    // End() waits 0.6 seconds, which is too short for the stars to reach the counter.
    EXPECT_EQ("0/8", result()->nextBall->starsText->text);
    EXPECT_FALSE(result()->snowCount->object().isShown()) << "there is no festival";
    Wait(5);
    EXPECT_EQ("2/8", result()->nextBall->starsText->text);
    // 2 of 8 stars fill a quarter: 2 / 8 = 0.25.
    EXPECT_FLOAT_EQ(0.25f, result()->nextBall->starsFill->value);

    Calendar::Set(Calendar::At(2026, 12, 10)); // the festival has begun
    Tap(Replay());
    Wait(1);
    PlayerAccount::snowflakes = 40;
    game()->run.score.stars = 2;
    game()->EndRun();
    Wait(0.6f);
    // The game works out this number, so the test reads it instead of fixing it. With 0, the
    // checks of the counter below would prove nothing.
    const int found = game()->result.snowflakes;
    ASSERT_GT(found, 0);
    EXPECT_EQ("40", result()->snowCount->count->text);
    Wait(8);
    EXPECT_EQ(found, result()->snowflakes->value);
    EXPECT_EQ(Numbers::Text(40 + found), result()->snowCount->count->text);
}

TEST_F(Result, ExplainsExtraSnowflakesAndStarsThatDoNotCount) {
    // The first round uses a song the player owns, the second a locked one that is played for
    // free. The assertion below makes sure that the two songs still differ in this.
    for (bool isLent : {false, true}) {
        End(2);
        EXPECT_FALSE(result()->tripled->isShown());
        Tap(Replay());
        Wait(1);
        SongData& song = *SongTable::Instance().Find(isLent ? 1010 : 1007);
        ASSERT_EQ(isLent, !song.IsUnlocked());
        game()->level.song = &song;
        game()->level.isFree = isLent;
        // End() has just given song 1007 its two stars. Without this reset, the check at the end
        // couldn't tell whether the new run added them.
        RecordOf(song).stars = 0;
        Calendar::Set(Calendar::At(2026, 12, 10));
        Switches::Now().Xmas_Triple_Snowflake = 1;
        // This has to follow Calendar::Set, so that the draw carries the festival day as its date.
        DailySongs::drawnAt = Calendar::Now();
        DailySongs::firstSong = song.SongId;
        game()->run.score.stars = 2;
        game()->EndRun();
        Wait(0.6f);
        EXPECT_EQ(!isLent, result()->tripled->isShown());
        EXPECT_EQ(isLent, result()->bestWord->text == "@lent_stars");
        EXPECT_EQ(isLent ? 0 : 2, RecordOf(song).stars);
    }
}

TEST_F(Result, FreeSongsExpireAtMidnight) {
    End(2);
    // Collects the songs that are lent at the moment: locked, and yet with an active play button
    // on their card.
    const auto lent = [] {
        SongList songs;
        for (auto& card : result()->recommendList->object().AllBelow<UISongItem>())
            if (card->btnPlay->object().isActive() && !card->song()->IsUnlocked()) songs.push_back(card->song());
        return songs;
    };
    PlayerAccount::firstStart = Calendar::Text(Calendar::At(2026, 11, 1));
    Calendar::Set(Calendar::At(2026, 11, 10, 23, 59));
    Wait(0.1f);
    const SongList before = lent();
    ASSERT_FALSE(before.empty());
    // Marks all listed songs as opened except the first free one, which leaves it as the only new
    // song.
    for (auto* song : SongTable::Instance().Listed()) Counters::wasOpened[song->SongId] = song != before[0];
    Tap(Replay());
    Wait(1);
    game()->EndRun(); // its button for the next song leads to the free one
    Wait(0.6f);
    // The day changes while the result is open, so its cards have to be renewed without opening
    // the window again.
    Calendar::Set(Calendar::At(2026, 11, 11));
    Wait(0.1f);
    const SongList now = lent();
    ASSERT_FALSE(now.empty());
    for (auto* song : before) EXPECT_EQ(0, std::ranges::count(now, song)) << song->Name;
    Tap(Next());
    EXPECT_TRUE(videos.empty()) << "the next song costs nothing";
}

TEST_F(Result, TheFirstTwoRunsOpenAPrizeCard) {
    // The first two rounds expect a card. In the third, WaitUntil has to run through its full 8
    // seconds to show that none comes.
    for (bool brings : {true, true, false}) {
        // Only the first round needs End(). Later rounds find the result that EndRun opened at the
        // bottom of the loop.
        if (!result()) End(1);
        Switches::Now().prizeCardFeature = true;
        const auto prize = [] { return CardRewardWnd::Instance(); };
        ASSERT_EQ(brings, WaitUntil([=] { return bool(prize()); }, 8)) << log;
        if (!brings) break;
        EXPECT_TRUE(prize()->bigPrize->isShown());
        Wait(1);
        Tap(*prize()->bigPrize->btnClose);
        EXPECT_FALSE(prize()) << "only one prize card opens";
        Wait(1);
        Tap(Replay());
        Wait(1);
        game()->EndRun();
    }
}

TEST_F(Result, TheNextSongLoadsBehindTheLoadingPage) {
    End(1);
    const auto* played = game()->level.song;
    Tap(Next());
    ASSERT_TRUE(WaitUntil([] { return bool(LoadingWnd::Instance()); }, 1)) << log;
    // The page is looked up again in each check, as it may close between two of them; reading
    // percent without the test for null would then fail.
    EXPECT_TRUE(WaitUntil([] { return LoadingWnd::Instance() && LoadingWnd::Instance()->percent == 100; }, 5));
    EXPECT_TRUE(WaitUntil([] { return !LoadingWnd::Instance(); }, 5));
    ASSERT_TRUE(game());
    EXPECT_NE(played, game()->level.song);
    EXPECT_FALSE(result());
}

// A double tap makes one request, a failed video pays nothing but allows another try, and a second
// Reward on the same request adds nothing. In the end the account has gained 21 diamonds once, and
// the window counts from 307 to 328.
TEST_F(Result, AVideoPaysOnce) {
    End(3);
    const int diamonds = PlayerAccount::diamonds;
    const auto button = result()->btnTriple;
    Tap(*button);
    Tap(*button);
    ASSERT_EQ(1u, videos.size());
    videos[0]->Fail("video_closed");
    EXPECT_EQ(diamonds, PlayerAccount::diamonds);
    Wait(60); // until the next video is allowed
    Tap(*button);
    ASSERT_EQ(2u, videos.size());
    videos[1]->Reward();
    videos[1]->Reward();
    Tap(*button);
    EXPECT_EQ(2u, videos.size());
    EXPECT_EQ(diamonds + 21, PlayerAccount::diamonds);
    Wait(4);
    EXPECT_EQ(307 + 21, result()->reward->value);
}

TEST_F(Result, ASongCardPlaysAPreviewAndLendsTheSongForAVideo) {
    End(0);
    auto card = FirstLocked();
    ASSERT_TRUE(card);
    SongData& song = *card->song();
    Tap(*card->btnPreview);
    EXPECT_TRUE(WaitUntil([&] { return SongPreview::Instance().StateOf(song) == SongPreview::State::Playing; }, 5));
    EXPECT_EQ(song.SongId, AudioManager::Instance().previewId);
    Tap(*card->btnPreview);
    // A second tap on the same button stops the preview, and -1 stands for no preview.
    EXPECT_EQ(-1, AudioManager::Instance().previewId);

    Tap(*card->btnUnlock);
    ASSERT_EQ(1u, videos.size());
    // Only scene changes caused by the reward should count from here on.
    scenes = 0;
    videos[0]->Reward();
    Wait(3);
    EXPECT_EQ(1, scenes);
    EXPECT_EQ(&song, game()->level.song);
    EXPECT_FALSE(song.IsUnlocked()) << "a video only lends the song";
}

TEST_F(Result, AFoundBallIsUsedAtOnceOrAfterAVideo) {
    // Left alone, the ball window comes within 5 seconds. A tap on the favourite button cuts the
    // animation short, and the window has to be there within 0.2 seconds.
    for (bool skips : {false, true}) {
        End(2, 0, 4029);
        if (skips) Tap(*result()->btnFavourite);
        ASSERT_TRUE(WaitUntil([] { return bool(DiscoverBallWnd::Instance()); }, skips ? 0.2f : 5)) << skips;
    }
    Wait(1);
    Tap(*DiscoverBallWnd::Instance()->btnGet);
    EXPECT_FALSE(DiscoverBallWnd::Instance());
    EXPECT_EQ(4029, PlayerAccount::ballInUse);

    auto* locked = WeaponTable::Instance().Find(4010);
    DiscoverBallWnd::Open(locked);
    Wait(1);
    Tap(*DiscoverBallWnd::Instance()->btnGet);
    ASSERT_EQ(1u, videos.size());
    EXPECT_FALSE(locked->IsUnlocked());
    // The window is closed before its video ends, so the reward has to work without it. After Kill
    // the ball is looked up afresh rather than through the old pointer.
    DiscoverBallWnd::Instance()->Close();
    videos[0]->Reward();
    Kill();
    EXPECT_TRUE(WeaponTable::Instance().Find(4010)->IsUnlocked()) << "the video paid for the ball";
    EXPECT_EQ(4010, PlayerAccount::ballInUse);
}

TEST_F(Result, EveryWayOutShowsTheFoundBallFirst) {
    const auto ballWindow = [] { return DiscoverBallWnd::Instance(); };
    // These are functions because each End() brings a new window with new buttons. The lambda
    // names its return type, since it would otherwise return a copy of the button.
    const std::function<const Button&()> ways[] = {Replay, Next, []() -> const Button& { return *result()->btnHome; }};
    for (auto& way : ways) {
        End(2, 7, 4029);
        replays = scenes = 0;
        Tap(way());
        ASSERT_TRUE(WaitUntil([&] { return bool(ballWindow()); }, 0.2f)) << log;
        Wait(1);
        Tap(*ballWindow()->btnClose);
        // The first tap opened the ball window instead of leaving. Replay sends a message while
        // the other ways change the scene, so the sum covers all three: 0 now, and 1 after the
        // second tap.
        EXPECT_EQ(0, replays + scenes);
        Wait(0.3f);
        Tap(way());
        Wait(0.3f);
        EXPECT_EQ(1, replays + scenes);
    }
    End(2, 7, 4029);
    // An open shop holds the ball window back, even for 8 seconds. Once the shop closes, the ball
    // window follows almost at once.
    Windows::ShopWnd.Open();
    Wait(8);
    EXPECT_FALSE(ballWindow());
    Windows::ShopWnd.Close();
    EXPECT_TRUE(WaitUntil([&] { return bool(ballWindow()); }, 0.2f)) << log;
}

TEST_F(Result, PlayersInAHurryGetTheirStarBall) {
    End(1);
    // Adds exactly the stars that are missing, so the star ball is due when Replay is tapped.
    PlayerAccount::stars += StarBall::StarsToGo();
    Tap(Replay());
    ASSERT_TRUE(WaitUntil([] { return bool(SketchRateWnd::Instance()); }, 0.2f)) << log;
    EXPECT_EQ(0, replays);
    Wait(1);
    Tap(*SketchRateWnd::Instance()->btnEquip);
    Wait(1);
    EXPECT_EQ(1, scenes) << "the next song starts with the new ball";
}

TEST_F(Result, AFoundBallWaitsUntilThePlayerHasSeenIt) {
    const auto ballWindow = [] { return DiscoverBallWnd::Instance(); };
    const auto isShown = [&] { return bool(ballWindow()); };
    End(2, 7, 4029);
    ASSERT_TRUE(WaitUntil(isShown, 5)) << log;
    GameFlowManager::EnterGame({.song = game()->level.song}); // as if the player had dropped a song on the window
    ASSERT_TRUE(WaitUntil([&] { return !isShown(); }, 5));
    // This run finds no ball, so the window can only show the one left over from the run before.
    End(2);
    ASSERT_TRUE(WaitUntil(isShown, 5)) << log;
    OpenLevel(1007); // the game was closed while the window was open
    // Restarts the level with a fixed count of started levels and returns the ball hidden in the
    // new run, or 0 if there is none.
    const auto hiddenBall = [] {
        Counters::levelsStarted = 2; // this run hides a ball
        Messages::LevelRePlay(Replay::AsBefore);
        return game()->run.round.hiddenBall;
    };
    EXPECT_EQ(0, hiddenBall()) << "another ball would replace the one that waits";
    End(2);
    ASSERT_TRUE(WaitUntil(isShown, 5)) << log;
    Wait(1);
    Tap(*ballWindow()->btnClose);
    // Closing the window by its button counts as having seen the ball, so runs may hide one again.
    EXPECT_GT(hiddenBall(), 0);
}

TEST_F(Result, AnotherRunOfALentSongCostsAnotherVideo) {
    End(1);
    Tap(Replay());
    Wait(1);
    auto* song = game()->level.song = SongTable::Instance().Find(1010);
    ASSERT_FALSE(song->IsUnlocked());
    // The mode is changed so that the end of the test can tell whether the paid run keeps it.
    game()->level.mode = SongData::Hard;
    game()->EndRun();
    Wait(5);
    EXPECT_TRUE(result()->layout[0]->isShown()) << "the large button costs nothing";
    // With every other listed song unlocked, this one is the only locked song left to be given
    // away for free on the next day.
    for (auto* other : SongTable::Instance().Listed()) other->SetUnlocked(other != song);
    Calendar::Set(ordinaryDay + std::chrono::days(1));
    Wait(0.1f);
    EXPECT_EQ(Icon("replay"), Replay().icon) << "the only locked song is free today";
    // Takes the free song away again, so the same button has to change from the replay icon to the
    // video icon while the window stays open.
    DailySongs::firstSong = -1;
    Daily::NewDay();
    Wait(0.1f);
    EXPECT_EQ(Icon("video"), Replay().icon);
    Tap(Replay());
    ASSERT_EQ(1u, videos.size());
    // This 1 comes from the first replay above. The tap just made only asks for a video and must
    // not start a run yet.
    EXPECT_EQ(1, replays);
    videos[0]->Reward();
    Wait(3);
    EXPECT_EQ(song, game()->level.song);
    EXPECT_EQ(SongData::Hard, game()->level.mode);
}

TEST_F(Result, TheFavouriteButtonAndHintsRespond) {
    End(3);
    SongData& song = *game()->level.song;
    Tap(*result()->btnFavourite);
    EXPECT_FALSE(RecordOf(song).isFavourite) << "the first tap only skips the animation";
    EXPECT_EQ(12345, result()->score->value);
    Tap(*result()->btnFavourite);
    EXPECT_TRUE(RecordOf(song).isFavourite);
    Tap(*result()->btnFavourite);
    EXPECT_FALSE(RecordOf(song).isFavourite);

    for (auto& hinted : std::vector<Ref<Control>>{result()->btnFullCombo, result()->rewardCard}) {
        // Closes whatever the last round opened, so a hint box found below comes from this tap.
        WindowRegistry::CloseAll({"SettlementWndNew"});
        Tap(*hinted);
        EXPECT_TRUE(HintBoxWnd::Instance()) << hinted->object().name;
    }
    const auto diamonds = result()->object().Below<UIResourceBar>()->gems;
    Wait(3);
    Tap(*diamonds->btnAdd);
    // Checked right after the tap, without a Wait, because the bounce is soon over.
    EXPECT_LT(diamonds->icon->object().scale.x, 1) << "the diamond icon bounces";
}

TEST_F(Result, TheWheelScrollsTheSongsFromAnywhere) {
    End(1);
    const ScrollRect& list = result()->recommendList->scroll();
    // The wheel is turned over a button outside the list, and the list has to move all the same.
    TurnWheelOn(Replay());
    EXPECT_GT(list.offset, 0);
}

TEST_F(Result, AMedalWonEarlierIsNotShownAsNew) {
    End(1);
    EXPECT_EQ("@not_won_yet", result()->btnFullCombo->text);
    // Written between the two runs, so the second result finds the medal already in the record.
    RecordOf(*game()->level.song).hasFullCombo = true;
    End(0);
    EXPECT_EQ("@won_before", result()->btnFullCombo->text);
}

TEST_F(Result, EveryThirdRunHidesABall) {
    std::string hides;
    End(1);
    for (int run = 0; run < 5; ++run) {
        // Read before Replay starts the next run, so the first entry belongs to the run that End()
        // made. Of the five runs, the second and the fifth hide a ball, three apart.
        hides += game()->run.round.hiddenBall > 0 ? "yes " : "no ";
        Tap(Replay());
        Wait(1);
        game()->EndRun();
        Wait(0.6f);
    }
    EXPECT_EQ("no yes no no yes ", hides);
}

TEST_F(Result, TheFirstStarTaskUnlocksEndlessRuns) {
    End(2);
    Tap(*result()->btnEndless);
    // Until the first star task is done, the button must not start a run.
    EXPECT_EQ(0, replays);
    PlayerAccount::starTasksDone = 1;
    Tap(*result()->btnEndless);
    EXPECT_EQ(1, replays);
    EXPECT_EQ(SongData::Endless, game()->run.round.mode);
}

TEST_F(Result, NoButtonLeavesTheScreenSideways) {
    for (ivec2 size : {ivec2(1080, 1920), ivec2(1080, 2400), ivec2(1536, 2048)}) {
        // The size is set before End(), so the level and its result are laid out for it.
        Screen::Open({.size = size, .draws = false});
        End(3);
        for (auto& button : UIRoot::Instance().object().AllBelow<Button>()) {
            if (!button->isShown()) continue;
            const Area area = button->rect().inCanvas();
            // Positions count from the middle of the canvas. On a canvas 1000 wide, a button 200
            // wide may have its middle at most 400 to either side, as 400 + 100 = 500. Height
            // isn't checked.
            EXPECT_LE(std::abs(area.middle().x) + area.size().x / 2, Canvas::Size().x / 2) << button->object().name;
        }
    }
}

} // namespace
