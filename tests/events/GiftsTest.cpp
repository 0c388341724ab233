/*
 * Plays through calendar days to check festival gifts, daily tasks, best runs, greetings and prize
 * cards. StartOn restarts the game at noon on a given day while saved values carry over, so
 * several calls in one test stand for a player who comes back on those dates. Between starts the
 * tests call game code or tap windows, then read the account, the tables and whether a window is
 * due. Switches, counters and unlocked items have to be set before the window or call that depends
 * on them.
 */
#include "content/BestRuns.h"
#include "content/Collection.h"
#include "content/Festival.h"
#include "content/Languages.h"
#include "content/PrizeCards.h"
#include "content/Rewards.h"
#include "content/Share.h"
#include "content/SongOffer.h"
#include "content/StarBall.h"
#include "core/Counters.h"
#include "core/Switches.h"
#include "core/Tutorial.h"
#include "data/BuffTable.h"
#include "data/PlayerAccount.h"
#include "data/SavedOf.h"
#include "data/SongRecord.h"
#include "dev/ShakeSettings.h"
#include "engine/base/Random.h"
#include "events/CardRewardWnd.h"
#include "events/ChristmasRankWnd.h"
#include "events/DailyTaskWnd.h"
#include "events/DailyTasks.h"
#include "events/FestivalGifts.h"
#include "events/FestivalWnds.h"
#include "events/GreetingWnds.h"
#include "events/OriginalRewardWnd.h"
#include "events/SketchRateWnd.h"
#include "events/UIChristmasTimeLeft.h"
#include "flow/GameFlowManager.h"
#include "home/MainUIWnd.h"
#include "play/RunResult.h"
#include "services/Video.h"
#include "support/Play.h"

#include <SDL_keycode.h>

namespace {

class Gifts : public Play {
protected:
    /// Starts the game at noon on this day, after the tutorial.
    void StartOn(int month, int day, int year = 2026) {
        // The date is set in the function given to Start, not after it, because what is due
        // depends on the day on which the game starts.
        Start([=] {
            Tutorial::Skip();
            Calendar::Set(Calendar::At(year, month, day, 12));
        });
        // Half a second lets a window that is due at the start open, so a test can look for it
        // right after StartOn.
        Wait(0.5f);
    }
    // Five runs, one video and one share finish the tasks that the gift box waits for. Only
    // progress is counted here, and no reward is taken.
    static void FinishDailyTasks() {
        auto& day = DailyTasks::Instance();
        for (int i = 0; i < 5; ++i) day.Advance(DailyTasks::Play);
        day.Advance(DailyTasks::Video);
        day.Advance(DailyTasks::Share);
    }
};

TEST_F(Gifts, OnlyTheFestivalGivesSnowflakesButItsGiftsStay) {
    StartOn(12, 5);
    EXPECT_FALSE(Festival::IsOn() || ChristmasPopUpWnd::IsDue());
    Rewards::Give({Reward::Snowflakes, 5});
    EXPECT_EQ(0, PlayerAccount::snowflakes) << "there are no snowflakes before the festival";

    // The starts on 5 and 6 December stand on either side of the first day of the festival.
    StartOn(12, 6);
    EXPECT_TRUE(Festival::IsOn() && ChristmasPopUpWnd::IsDue());
    ChristmasPopUpWnd::Open()->Close();
    EXPECT_FALSE(ChristmasPopUpWnd::IsDue()) << "players are invited only once";
    Rewards::Give({Reward::Snowflakes, 20});
    // Looks the row up again at each use, so that no reference is kept across a restart.
    const auto coinGift = []() -> XmasGiftData& { return *XmasGiftTable::Instance().Find(2); };
    const int coins = PlayerAccount::reviveCoins;
    // Taking a gift doesn't spend snowflakes: the 20 given above are still there on 27 December.
    // The second attempt is refused, so the coins rise by 2 and not by 4.
    EXPECT_TRUE(FestivalGifts::Receive(coinGift()));
    EXPECT_FALSE(FestivalGifts::Receive(coinGift()));
    EXPECT_EQ(coins + 2, PlayerAccount::reviveCoins);
    EXPECT_FALSE(FestivalGifts::Receive(*XmasGiftTable::Instance().Find(6))) << "the player can't take this gift yet";

    StartOn(12, 27);
    EXPECT_FALSE(Festival::IsOn());
    EXPECT_TRUE(Festival::ShowsHeader()) << "the best runs stay visible";
    EXPECT_EQ(20, PlayerAccount::snowflakes);
    PlayerAccount::snowflakes = 0;
    EXPECT_FALSE(Festival::ShowsHeader()) << "this player hasn't taken part";
    PlayerAccount::snowflakes = 20;
    EXPECT_TRUE(FestivalGifts::IsReceived(coinGift()));

    Share::Invited();
    EXPECT_FALSE(DailyTasks::Instance().Receive(4) || FestivalGifts::Receive(*XmasGiftTable::Instance().Find(1)))
        << "there are no snowflakes after the festival";
    const auto home = MainUIWnd::Instance();
    home->tabMenus->ChangeTab(MainUIWnd::Festivals);
    Wait(0.2f);
    const auto head = home->festivalPage->Below<UIChristmasTimeLeft>();
    EXPECT_TRUE(head->btnRank->isShown());
    EXPECT_FALSE(head->btnGifts->isShown() || head->btnTasks->isShown());
    // No frame passes between these changes and the checks, so the button has to follow the number
    // of snowflakes and the gifts taken at once.
    PlayerAccount::snowflakes = 60;
    EXPECT_TRUE(head->btnGifts->isShown()) << "earned gifts can still be taken";
    EXPECT_TRUE(FestivalGifts::Receive(*XmasGiftTable::Instance().Find(3)));
    EXPECT_FALSE(head->btnGifts->isShown()) << "that was the last one";

    StartOn(12, 27, 2027);
    EXPECT_FALSE(Festival::ShowsHeader()) << "these snowflakes are from the year before";
}

TEST_F(Gifts, SnowflakesFromTheFirstSongAreKept) {
    // The tutorial isn't skipped here, so the game goes into a song first and the snowflakes
    // arrive before the player has seen the home screen.
    Start([] { Calendar::Set(Calendar::At(2026, 12, 10, 12)); });
    ASSERT_TRUE(WaitUntil([] { return bool(GameScene::Instance()); }, 20));
    Rewards::Give({Reward::Snowflakes, 4});
    GameFlowManager::GoHome();
    Wait(3);
    EXPECT_EQ(4, PlayerAccount::snowflakes);
}

TEST_F(Gifts, AFestivalThatIsMovedKeepsItsSnowflakes) {
    StartOn(12, 20);
    Rewards::Give({Reward::Snowflakes, 20});
    // The end moves once into January of the next year and once to an earlier day in December.
    // Neither makes it a new festival, so the 20 snowflakes have to survive both.
    for (const char* end : {"2027_01_06_23_59_59", "2026_12_22_23_59_59"}) {
        Switches::Now().Xmas_Over_Time = end;
        // Called directly, so that the changed end is judged without a restart.
        FestivalGifts::ResetForNewFestival();
        EXPECT_EQ(20, PlayerAccount::snowflakes) << end;
        EXPECT_TRUE(Festival::ShowsHeader()) << end;
    }
}

TEST_F(Gifts, SnowflakesAreKeptWhenAWrongYearIsCorrected) {
    // The clock is a year ahead when the snowflakes are earned. After the correction they belong
    // to the festival of 2026, so the last start, in 2027, has to clear them even though they were
    // earned under that same date.
    StartOn(12, 20, 2027);
    Rewards::Give({Reward::Snowflakes, 20});
    StartOn(12, 20, 2026);
    EXPECT_EQ(20, PlayerAccount::snowflakes);
    StartOn(12, 20, 2027);
    EXPECT_EQ(0, PlayerAccount::snowflakes) << "a new festival has begun";
}

TEST_F(Gifts, ANewBestRunShowsADotUntilSeen) {
    // Moves the clock to the given hour of the current day before saving, so that the runs at 13,
    // 14 and 15 o'clock come one after the other. The result tells whether the dot is shown right
    // after the run.
    const auto play = [](int song, int score, int hour) {
        Calendar::Set(Calendar::Day(Calendar::Now()) + std::chrono::hours(hour));
        BestRuns::SaveIfBest({.song = SongTable::Instance().Find(song), .score = score});
        return ChristmasRankWnd::HasNews();
    };
    // the runs of the second festival count, although the first ones were better
    for (auto [year, score] : {std::pair(2026, 60'000), {2027, 30'000}}) {
        StartOn(12, 10, year);
        EXPECT_FALSE(ChristmasRankWnd::HasNews()) << year;
        for (int song : {1001, 1002}) EXPECT_TRUE(play(song, score, 13)) << year;
        ChristmasRankWnd::Open()->Close();
        EXPECT_FALSE(ChristmasRankWnd::HasNews()) << year;
        // A score of 1000 beats nothing. The next run does: 61,000 against 60,000 in 2026, and
        // 31,000 against 30,000 in 2027, although 31,000 is below the best of the year before.
        EXPECT_FALSE(play(1001, 1000, 14)) << "this isn't a best run";
        EXPECT_TRUE(play(1001, score + 1000, 15)) << year;
        ChristmasRankWnd::Open()->Close();
    }
}

TEST_F(Gifts, AnUpdateKeepsTheBestRunsOfTheFestival) {
    StartOn(12, 10);
    BestRuns::SaveIfBest({.song = SongTable::Instance().Find(1001), .score = 60'000});
    // Puts a lower score under the festival's own key, next to the real best of 60,000. OfFestival
    // has to answer with the higher one.
    Saved<int, "FestivalRunScore">[1001] = 40'000; // older versions don't replace it
    EXPECT_EQ(60'000, BestRuns::OfFestival().at(0).score);
    // A run with an empty day still has to be listed, so a missing day can't be taken for a day
    // outside the festival.
    Saved<Calendar::Moment, "FestivalRunDay">[1001] = Calendar::Moment(); // older versions didn't save it
    EXPECT_EQ(1, BestRuns::OfFestival().size());
}

TEST_F(Gifts, ANewFestivalResetsGiftsButNotTheBall) {
    const auto gift = [](int id) -> XmasGiftData& { return *XmasGiftTable::Instance().Find(id); };
    StartOn(12, 10);
    // Sets exactly the number that gift 6 asks for, which shows that reaching the target is enough
    // and also covers gift 2.
    PlayerAccount::snowflakes = gift(6).TargetCount;
    EXPECT_TRUE(FestivalGifts::Receive(gift(2)) && FestivalGifts::Receive(gift(6)));
    EXPECT_EQ(4035, PlayerAccount::ballInUse) << "the ball is used at once";
    for (int day : {20, 21, 27}) {
        StartOn(12, day);
        EXPECT_TRUE(Festival::ShowsHeader()) << day;
        EXPECT_EQ(gift(6).TargetCount, PlayerAccount::snowflakes);
        EXPECT_TRUE(FestivalGifts::IsReceived(gift(2)));
        // Deleted after each round, so the next start has to find out without it that this is
        // still the same festival. Otherwise the snowflakes and gift 2 would be reset in the
        // middle of December.
        PrefsStore::DeleteKey("FestivalBegin"); // older versions didn't save this value
    }
    // The loop has just deleted the key again. A start inside the festival gives the game the
    // chance to save it before the jump to the next year.
    StartOn(12, 22);
    StartOn(12, 6, 2027);
    EXPECT_EQ(0, PlayerAccount::snowflakes);
    EXPECT_FALSE(FestivalGifts::IsReceived(gift(2)));
    // Gift 2 can be earned again in the new festival, but gift 6 stays received because the player
    // keeps ball 4035.
    EXPECT_TRUE(FestivalGifts::IsReceived(gift(6)));
    EXPECT_TRUE(WeaponTable::Instance().Find(4035)->IsUnlocked());
}

TEST_F(Gifts, SnowflakesReplaceThePriceOfFestivalGifts) {
    StartOn(12, 10);
    // Asks the collection how a player gets this item now. The answer depends on the date and the
    // language, so it is asked again after each change.
    const auto wayTo = [](Reward::Kind kind, int id) {
        return Collection::WayTo(Collection::PieceOf({.kind = kind, .id = id}));
    };
    const auto& song = *SongTable::Instance().Find(1005);
    const auto home = MainUIWnd::Instance();
    // Brings the festival page into view first, so that the change of language has to close an
    // open page as well as hide its tab.
    home->tabMenus->ChangeTab(3);
    EXPECT_EQ(Way::Festival, wayTo(Reward::Ball, 4035));
    EXPECT_EQ(Way::Festival, OfferOf(song).way);
    EXPECT_EQ(Way::Buy, wayTo(Reward::Blocks, 5005)) << "these blocks aren't a festival gift";

    Languages::current = "Arabic"; // players who use Arabic see nothing of the festival
    Languages::Load();
    Wait(0.2f);
    EXPECT_FALSE(home->tabMenus->GetToggle(3)->isShown() || home->festivalPage->isActive());
    EXPECT_EQ(Way::Buy, wayTo(Reward::Ball, 4035));
    EXPECT_EQ(Way::Buy, OfferOf(song).way);
    // The date is still within the festival, so only the language can be what stops these
    // snowflakes.
    Rewards::Give({Reward::Snowflakes, 5});
    EXPECT_EQ(0, PlayerAccount::snowflakes);
}

TEST_F(Gifts, ANewBallShowsTheCurrentLevelOfItsBuff) {
    StartOn(3, 1);
    // Raised before the window opens: the 3 at the end of the expected text is this level.
    BuffTable::Instance().Find(6003)->level() = 3;
    StarBall::Goal();
    PlayerAccount::stars = 8;
    EXPECT_EQ("@buff_diamonds_3", SketchRateWnd::Open()->buffText->text);
}

TEST_F(Gifts, DailyTasksPayOnceAndResetAtMidnight) {
    StartOn(12, 10);
    // Asks for the tasks again at each use, because this test restarts the game several times.
    auto day = []() -> DailyTasks& { return DailyTasks::Instance(); };
    Share::Invited();
    const int share = 4;
    EXPECT_TRUE(day().Receive(share));
    EXPECT_FALSE(day().Receive(share));
    EXPECT_EQ(10, PlayerAccount::snowflakes);
    StartOn(12, 10);
    EXPECT_FALSE(day().Receive(share)) << "a restart doesn't pay again";
    for (int i = 0; i < 5; ++i) day().Advance(DailyTasks::Play);
    EXPECT_FALSE(day().isGiftBoxReady());
    // The video is the last task that was open. The share and the five runs alone didn't make the
    // box ready.
    Video::Watched();
    EXPECT_TRUE(day().isGiftBoxReady());
    day().OpenGiftBox();
    EXPECT_FALSE(day().isGiftBoxReady());

    // The 10 for the share were taken by hand and are already part of this number. Midnight has to
    // add only what was left: 10 + 20 + 15 = 45.
    const int before = PlayerAccount::snowflakes;
    Calendar::Set(Calendar::At(2026, 12, 11)); // the day changes while the player is on the home screen
    Wait(0.1f);
    EXPECT_EQ(0, day().CountFinished());
    EXPECT_FALSE(day().isGiftBoxOpen());
    EXPECT_EQ(before + 10 + 20 + 15, PlayerAccount::snowflakes) << "rewards that weren't taken aren't lost";
    Share::Invited();
    StartOn(12, 12);
    EXPECT_EQ(before + 45 + 10, PlayerAccount::snowflakes) << "nor are they lost if the game was closed overnight";
    // On the 27th the festival is over and a reward taken by hand would be refused, but this share
    // was made the day before. Its 10 still have to arrive, after the 10 from the share on the
    // 11th, which makes 65 more than `before`.
    StartOn(12, 26);
    Share::Invited();
    StartOn(12, 27);
    EXPECT_EQ(before + 45 + 20, PlayerAccount::snowflakes) << "nor if the festival ends";
    StartOn(12, 10); // the clock is set back
    EXPECT_EQ(0, day().CountFinished()) << "setting the clock back starts no new day";
}

TEST_F(Gifts, ShortRunsDoNotCountForTasks) {
    const struct {
        const char* what;
        void (*leave)();
    } ways[] = {
        {"ends the run", [] { GameScene::Instance()->EndRun(); }},
        {"restarts", [] { Messages::LevelRePlay(Replay::AsBefore); }},
        {"goes home", [] { GameFlowManager::GoHome(); }},
    };
    for (auto& way : ways) {
        // The two times lie on either side of the 30 seconds that a run needs to count.
        for (const float seconds : {5.0f, 60.0f}) {
            SCOPED_TRACE(fmt::format("{} after {} seconds", way.what, seconds));
            OpenLevel(1007);
            Calendar::Set(Calendar::At(2026, 12, 10));
            Wait(0.1f); // until the new day has its tasks
            // Read after the change of day, since the new tasks start from nothing and a reset
            // after this point would hide any progress.
            const int before = DailyTasks::Instance().tasks().front().NowCount;
            performance()->SetState(Performance::State::Playing);
            // Sets the clock of the run by hand, so the test needn't play for a minute. The run
            // has to be in the Playing state before it is left.
            performance()->clock.seconds = seconds;
            way.leave();
            Wait(1);
            EXPECT_EQ(seconds > 30, DailyTasks::Instance().tasks().front().NowCount > before);
        }
    }
}

TEST_F(Gifts, TheGiftBoxClosesWhenANewDayBegins) {
    StartOn(12, 10);
    FinishDailyTasks();
    // This reference can be kept, as the test doesn't restart the game.
    const auto& day = DailyTasks::Instance();
    const auto window = DailyTaskWnd::Open();
    Wait(1);
    Tap(*window->ready->Get<Button>());
    Wait(8); // until the video is over
    EXPECT_TRUE(day.isGiftBoxOpen());
    EXPECT_FALSE(window->giftBox->lid->isShown());
    // The window stays open over midnight and nobody touches it, so it has to notice the new day
    // by itself, put the lid back and turn the light off.
    Calendar::Set(Calendar::At(2026, 12, 11));
    Wait(0.5f);
    EXPECT_TRUE(window->giftBox->lid->isShown());
    EXPECT_FALSE(window->giftBox->light->isShown());
}

TEST_F(Gifts, AVideoForTheGiftBoxPaysAfterMidnight) {
    StartOn(12, 10);
    FinishDailyTasks();
    const auto window = DailyTaskWnd::Open();
    Wait(1);
    Tap(*window->btnGiftBox);
    // The day changes after the tap but before the video is over. The reward belongs to the old
    // day and still has to be paid, while the new day's box must stay closed.
    Calendar::Set(Calendar::At(2026, 12, 11));
    EXPECT_TRUE(WaitUntil([] { return bool(WindowRegistry::Find("ReceivedTipWnd")); }, 10));
    EXPECT_FALSE(DailyTasks::Instance().isGiftBoxOpen()) << "this is the box of the new day";
}

TEST_F(Gifts, PlayersGetOneSongAfterAWeekAway) {
    StartOn(3, 1);
    StartOn(3, 7);
    // From 1 to 7 March is six days, one too few.
    EXPECT_FALSE(BackWnd::IsDue());
    const int songs = SongTable::Instance().CountUnlocked();
    // The 14th is seven days after the last start. Start is used directly because the half second
    // in StartOn would already let the window open.
    Start([] { Calendar::Set(Calendar::At(2026, 3, 14, 12)); });
    Wait(0.1f); // the player quits before the window opens
    ASSERT_FALSE(BackWnd::Instance());
    // Only one day has passed since the last start, so the gift that was earned on the 14th has to
    // be remembered until the player sees it.
    StartOn(3, 15);
    ASSERT_TRUE(BackWnd::Instance());
    EXPECT_EQ(songs + 1, SongTable::Instance().CountUnlocked());
    EXPECT_FALSE(SongTable::Instance().Find(1013)->IsUnlocked()) << "a player level unlocks this song";
    BackWnd::Instance()->Close();
    EXPECT_FALSE(BackWnd::IsDue());
    StartOn(3, 16);
    EXPECT_FALSE(BackWnd::IsDue());
}

TEST_F(Gifts, ABallIsOfferedOnTheSecondDay) {
    StartOn(3, 1);
    PrefsStore::SetInt("RunsBeforeGreeting", songsPlayed); // the player has seen a greeting since the last song
    // The second start falls on the same day and so isn't a second day of its own, but the gift
    // has to be offered again.
    for (int start = 0; start < 2; ++start) {
        StartOn(3, 2);
        ASSERT_TRUE(WaitUntil([] { return bool(WeaponPop::Instance()); }, 2))
            << "the gift comes back until it is taken or refused";
    }
    WindowRegistry::CloseAll(); // as if the song of a dropped file had started
    // Gives the player ball 4017, the one offered first, in another way. The offer has to move on
    // to a different ball and not lapse.
    Collection::CountVideo({.kind = Reward::Ball, .id = 4017});
    EXPECT_TRUE(WeaponPop::IsDue()) << "players who already have the shell get another ball";
    const auto gift = WeaponPop::Open();
    Wait(3);
    PressKey(SDLK_ESCAPE);
    Step();
    EXPECT_TRUE(WeaponPop::IsDue()) << "only the button refuses the gift";
    Tap(*gift->btnClose);
    EXPECT_FALSE(WeaponPop::IsDue());
}

TEST_F(Gifts, TheBallComesOnceEvenIfTheGameIsKilled) {
    StartOn(3, 1);
    StartOn(3, 2);
    WeaponPop::Open()->btnGet->Click();
    // No frame passes between the click and this line, so the click itself has to save both the
    // ball and the fact that the gift was taken. With only the ball saved, a second gift would be
    // due.
    Kill();
    EXPECT_TRUE(WeaponTable::Instance().Find(4017)->IsUnlocked());
    EXPECT_FALSE(WeaponPop::IsDue()) << "another ball would be the next gift";
}

TEST_F(Gifts, SettingTheClockBackGivesNoSecondSong) {
    StartOn(3, 1);
    const int songs = SongTable::Instance().CountUnlocked();
    for (int i = 0; i < 3; ++i) {
        // The 13 days since 1 March earn one song. Each jump back to the 2nd and forward again
        // looks like 12 more days away, which would give three songs if the days were simply
        // compared.
        StartOn(3, 14);
        StartOn(3, 2);
    }
    EXPECT_EQ(songs + 1, SongTable::Instance().CountUnlocked());
}

TEST_F(Gifts, AWrongClockDoesNotStopLaterWelcomes) {
    // If 2099 stayed on record as the last visit, no day in 2026 could be a week after it. The
    // start on 1 March has to replace it, without counting as a return itself.
    StartOn(3, 1, 2099);
    StartOn(3, 1);
    EXPECT_FALSE(BackWnd::IsDue());
    StartOn(3, 14);
    EXPECT_TRUE(BackWnd::Instance());
}

TEST_F(Gifts, TheFirstGiftIsASongThatThePlayerDoesNotHave) {
    StartOn(3, 1);
    // Unlocked before the songs are counted, so offering this song again would leave the count as
    // it is and fail the test.
    SongTable::Instance().Find(1006)->SetUnlocked();
    const int songs = SongTable::Instance().CountUnlocked();
    WindowRegistry::CloseAll();
    const auto window = OriginalRewardWnd::Open();
    Wait(2);
    window->icon[2]->Below<RewardIconItem>()->btnTake->Click();
    EXPECT_EQ(songs + 1, SongTable::Instance().CountUnlocked());
}

TEST_F(Gifts, PlayersChooseOneGiftAndAVideoAddsTheOthers) {
    StartOn(3, 1);
    EXPECT_FALSE(OriginalRewardWnd::IsDue()) << "there is no gift before the first song";
    Counters::resultsShown = 1;
    WindowRegistry::CloseAll();
    auto window = OriginalRewardWnd::Open();
    Wait(2);
    const int gems = PlayerAccount::diamonds, coins = PlayerAccount::reviveCoins;
    // Only the first click may pay. The second one on the same gift and the one on the coins
    // change nothing, so the diamonds rise by 300 and not by 600.
    for (int twice = 0; twice < 2; ++twice) window->icon[0]->Below<RewardIconItem>()->btnTake->Click();
    window->icon[1]->Below<RewardIconItem>()->btnTake->Click();
    EXPECT_EQ(gems + 300, PlayerAccount::diamonds);
    EXPECT_EQ(coins, PlayerAccount::reviveCoins);
    EXPECT_FALSE(OriginalRewardWnd::IsDue());
    EXPECT_TRUE(UIRoot::Instance().ResourceBar()->isShown()) << "the diamonds fly to this bar";
    EXPECT_FALSE(UIRoot::Instance().ResourceBar()->Find("btnProfile")->isShown())
        << "the profile button stays hidden over a gift";
    const auto song = window->icon[2]->Below<RewardIconItem>();
    EXPECT_FALSE(song->btnAction->isShown());
    window->btnTakeAll->Click();
    // Leaves time for the video and the gifts that follow. It adds just the two gifts that weren't
    // chosen: the diamonds stay at 300 more, the coins rise by 3 and the song becomes playable.
    Wait(6);
    EXPECT_TRUE(song->btnAction->isShown()) << "the song can be played at once";
    EXPECT_EQ(gems + 300, PlayerAccount::diamonds);
    EXPECT_EQ(coins + 3, PlayerAccount::reviveCoins);
}

TEST_F(Gifts, TheWelcomeGiftReturnsUntilItIsTaken) {
    StartOn(3, 1);
    RecordOf(*SongTable::Instance().FindBySortId(1)).stars = 3;
    PrefsStore::SetInt("RunsBeforeGreeting", songsPlayed); // the player has seen a greeting since the last song
    // The gift isn't taken in either round, so it has to come back on the same day. The number of
    // results shown goes from 1 to 2, and the title changes with it.
    for (const auto& [results, title] : {std::pair(1, "@well_done"), {2, "@first_reward"}}) {
        Counters::resultsShown = results;
        StartOn(3, 1);
        ASSERT_TRUE(WaitUntil([] { return bool(OriginalRewardWnd::Instance()); }, 2)) << results;
        EXPECT_EQ(title, OriginalRewardWnd::Instance()->title->text);
    }
}

TEST_F(Gifts, ThreeRandomNumbersDecideWhatAPrizeCardHolds) {
    StartOn(3, 1);
    using enum PrizeCards::Quality;
    // The rows test the edges. A quality of 50 is still Normal and 51 is Middle, 85 is still
    // Middle and 86 is High. On a Middle card the second number gives diamonds at 33, a ball at 34
    // and songs at 67.
    const struct {
        int quality, kind, fallback; ///< the random numbers, 1 to 100
        PrizeCards::Quality is;
        Reward::Kind gift;
        size_t count;
    } cases[] = {{50, 50, 1, Normal, Reward::Diamonds, 1}, {50, 51, 1, Normal, Reward::Song, 1},
                 {51, 33, 1, Middle, Reward::Diamonds, 1}, {85, 34, 1, Middle, Reward::Ball, 1},
                 {85, 67, 1, Middle, Reward::Song, 3},     {86, 100, 1, High, Reward::Song, 5}};
    for (const auto& one : cases) {
        const auto card = PrizeCards::Draw(one.quality, one.kind, one.fallback, {});
        EXPECT_EQ(one.is, card.quality) << one.quality;
        EXPECT_EQ(one.gift, card.gifts.front().kind) << one.quality << " " << one.kind;
        EXPECT_EQ(one.count, card.gifts.size()) << one.quality << " " << one.kind;
    }
    // The numbers 85 and 34 drew a ball above. Once the player has every ball, the third number
    // decides instead: 50 gives diamonds and 51 a song.
    for (auto& ball : WeaponTable::Instance().Rows()) ball.SetUnlocked();
    for (const auto& [fallback, gift] : {std::pair(50, Reward::Diamonds), {51, Reward::Song}})
        EXPECT_EQ(gift, PrizeCards::Draw(85, 34, fallback, {}).gifts.front().kind) << "no ball is left: " << fallback;
}

TEST_F(Gifts, LandingsFillAPrizeCardIfItsSwitchIsOn) {
    StartOn(3, 1);
    PrizeCards::Collect(PrizeCards::landingsPerCard + 1);
    EXPECT_EQ(0, PrizeCards::landings) << "the switch is off";
    Switches::Now().prizeCardFeature = true;
    // One landing more than a card needs, so going past the limit must still count as full.
    PrizeCards::Collect(PrizeCards::landingsPerCard + 1);
    EXPECT_TRUE(PrizeCards::IsFull());
    PrizeCards::Give(PrizeCards::Draw({}));
    // The extra landing isn't carried over to the next card, or this would be 1.
    EXPECT_EQ(0, PrizeCards::landings);
}

TEST_F(Gifts, AFullPrizeCardShakesAtHome) {
    Start([] {
        Tutorial::Skip();
        // Switched on as part of the start, so that the home screen has the card from its first
        // frame.
        Switches::Now().prizeCardFeature = true;
    });
    Wait(0.5f);
    // Watches 150 frames and keeps the largest distance from the middle, because a shaking card
    // passes through 0 and a single look could miss the movement.
    const auto moves = [] {
        float most = 0;
        for (int frame = 0; frame < 150; ++frame) {
            Step();
            most = std::max(most, std::abs(MainUIWnd::Instance()->prizeCard->position.x));
        }
        return most > 1;
    };
    EXPECT_FALSE(moves());
    PrizeCards::Collect(PrizeCards::landingsPerCard);
    EXPECT_TRUE(moves());
    const auto count = MainUIWnd::Instance()->cardCount->Below<Text>();
    EXPECT_GE(count->rect().size().x, count->preferredWidth()) << "the whole count is visible";
    EXPECT_FALSE(ShakeSettings::Shake()) << "the workshop doesn't tune this shake";
}

TEST_F(Gifts, EachPrizeCardPaysOnce) {
    StartOn(3, 1);
    auto& now = Switches::Now();
    now.prizeCardFeature = now.hasUnlockAllSongs = now.hasUnlockAllItems = true; // only diamonds are left to win
    PrizeCards::Collect(PrizeCards::landingsPerCard);
    int gems = PlayerAccount::diamonds;
    // Returns the diamonds gained since the last call and remembers the new total: if they go from
    // 500 to 620, it returns 120, and 0 when asked again.
    const auto paid = [&] { return PlayerAccount::diamonds - std::exchange(gems, *PlayerAccount::diamonds); };
    // Opening the window already pays for the full card. After that, one of the three extra cards
    // is free and the others need the video.
    auto window = CardRewardWnd::Open();
    EXPECT_GE(paid(), 100);
    Wait(1);
    Tap(*window->tapArea[1]);
    EXPECT_GE(paid(), 100);
    Wait(1);
    Tap(*window->tapArea[0]);
    EXPECT_EQ(0, paid()) << "only one of the three is free";
    Tap(*window->btnOpenAll);
    Wait(8);
    EXPECT_GE(paid(), 300) << "the video opens all three";
    EXPECT_FALSE(window->btnOpenAll->isShown());
    Tap(*window->tapArea[0]); // moves the card to the middle
    Wait(0.5f);
    Tap(*window->mainCard->btnCard);
    EXPECT_FALSE(CardRewardWnd::Instance());
    EXPECT_FALSE(WindowRegistry::Find("ShopWnd"));
    // The first window closed without the shop, so it is the turn of this second one to open it.
    CardRewardWnd::Open()->btnClose->Click();
    EXPECT_TRUE(WindowRegistry::Find("ShopWnd")) << "the shop opens every other time";
}

TEST_F(Gifts, AFullPrizeCardStaysBehindABigPrize) {
    StartOn(3, 1);
    Switches::Now().prizeCardFeature = true;
    PrizeCards::Collect(PrizeCards::landingsPerCard);
    // Tells whether the first card drawn after this seed is a High one with a ball, the kind that
    // shows a big prize of its own.
    const auto drawsBall = [](uint64_t seed) {
        Random::Seed(seed);
        const auto card = PrizeCards::Draw({});
        return card.quality == PrizeCards::Quality::High && card.gifts.front().kind == Reward::Ball;
    };
    uint64_t seed = 0;
    while (!drawsBall(seed)) ++seed;
    // The search has used up random numbers. Seeding again with the value it found lets the window
    // draw that same card.
    Random::Seed(seed);
    Windows::CardRewardWnd.Open(4005);
    const auto window = CardRewardWnd::Instance();
    ASSERT_TRUE(window);
    Wait(2); // by then, a ball from the card would show itself
    EXPECT_EQ("@" + WeaponTable::Instance().Find(4005)->Name, window->bigPrize->nameText->text);
    ASSERT_TRUE(window->bigPrize->isShown());
    // This may close only the big prize on top. The window below holds a card that hasn't been
    // seen yet, so it has to stay.
    Tap(*window->bigPrize->btnClose);
    ASSERT_TRUE(window) << "the card would be lost";
    Wait(0.5f);
    Tap(*window->btnTips);
    EXPECT_TRUE(window->tips->object().isShown());
    PressKey(SDLK_ESCAPE);
    Wait(0.5f);
    ASSERT_TRUE(window) << "this only closes the tips";
    EXPECT_TRUE(window->mainCard->isShown());
}

} // namespace
