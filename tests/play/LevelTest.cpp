/*
 * Plays whole levels with a pilot that steers the ball, and checks that road, music, score and
 * windows agree. Tests open a level, send the messages that the game's buttons and scenes would
 * send, let time pass and then look at the game's state. Falls, pauses, restarts, rounds and
 * damaged charts are brought about on purpose. Much of it rests on one rule: after an
 * interruption, the road must again be in time with the music.
 */
#include "core/DebugSettings.h"
#include "core/Messages.h"
#include "core/SceneNames.h"
#include "core/Settings.h"
#include "data/PlayerAccount.h"
#include "engine/object/Hooks.h"
#include "engine/object/Scenes.h"
#include "engine/sound/Sound.h"
#include "music/DIYSongImporter.h"
#include "play/Entry.h"
#include "play/LevelSounds.h"
#include "support/Play.h"
#include "world/SpeedBanner.h"

using State = Performance::State;

namespace {

struct Level : Play {
    void Begin(float seconds) {
        Messages::LevelStart();
        Wait(seconds);
    }
    void Fall() {
        // Opened windows stay in the list, so the window of an earlier fall would end the wait at
        // once.
        windows.erase("ReviveWnd");
        pilot->offCentre = 9;
        ASSERT_TRUE(WaitUntil([this] { return windows.contains("ReviveWnd"); }, 12));
        // Steers back to the centre, or the ball would fall again after the revive.
        pilot->offCentre = 0;
    }
};

} // namespace

TEST_F(Level, AWholeSongStaysOnTheBeatAndShowsItsResult) {
    for (auto [song, mode] : {std::pair(1007, SongData::Normal), {1012, SongData::Hard}}) {
        OpenLevel(song, mode);
        ScoreGrade grade{};
        int landings = 0;
        // Checks the timing at each landing rather than just at the end, and keeps the last grade
        // for the comparison below.
        GameScene::Landed.Add([&](const GameScene&, const Landing& landing) {
            grade = landing.grade;
            ++landings;
            ExpectInTime("landing");
        });
        Begin(0);
        ASSERT_TRUE(WaitUntil([this] { return windows.contains("SettlementWndNew"); }));
        const RunScore& score = game()->run.score;
        EXPECT_TRUE(game()->result.isFinished);
        // Neither count can be negative, so a sum of 0 rules out both misses and good landings.
        EXPECT_EQ(0, game()->misses + score.goodCount);
        // The target is the index of the next block, so after the last landing it is one past the
        // end.
        EXPECT_EQ(int(game()->run.points.size()), game()->run.target);
        EXPECT_EQ(landings, score.perfectCount + score.perfectPlusCount);
        EXPECT_EQ(ScoreGrade::PERFECTPLUS, grade);
        EXPECT_EQ(3, score.stars);
        EXPECT_FALSE(windows.contains("InGameWnd"));
        // the hard road restarts while its song is still fading out
        const bool restartsAtOnce = mode == SongData::Hard;
        Wait(restartsAtOnce ? 0.2f : 3);
        EXPECT_EQ(restartsAtOnce, performance()->clock.isRunning);

        Messages::LevelRePlay(Replay::AsBefore); // makes the music audible again
        EXPECT_TRUE(windows.contains("PrepareWnd"));
        EXPECT_EQ(mode, game()->run.round.mode);
        Begin(3);
        ExpectInTime("again");
    }
}

TEST_F(Level, ANegativeMusicDelayStartsTheClockEarlier) {
    for (const int delay : {0, -200, 150}) {
        OpenLevel(1007);
        Settings::musicDelay = delay;
        Messages::LevelStart();
        // A delay of -200 starts the clock at -0.2 seconds. A positive delay leaves it at 0, as
        // the minimum shows for 150.
        EXPECT_NEAR(std::min(0, delay) / 1000.0, performance()->clock.seconds, 0.001) << delay;
    }
}

TEST_F(Level, ASongWithoutAHardRoadStaysNormal) {
    OpenLevel(1007);
    // Shows first that the song does have a hard road, so that the later fallback must come from
    // the empty notes.
    game()->ChooseMode(SongData::Hard);
    EXPECT_EQ(SongData::Hard, game()->level.mode);
    game()->level.hardNotes.clear();
    game()->ChooseMode(SongData::Hard);
    EXPECT_EQ(SongData::Normal, game()->level.mode);
}

TEST_F(Level, GoodAndPerfectLandingsSoundDifferent) {
    OpenLevel(1007);
    Settings::musicVolume = 0;
    // The first sound belongs to good landings, the second to perfect ones. The last two rows use
    // the same sounds and differ in the offset alone, so the grade decides what is heard.
    for (const auto& [offCentre, goodSound, perfectSound, isHeard] :
         {std::tuple(0.0f, "", "perfect", true), {0.0f, "perfect", "", false}, {2.0f, "perfect", "", true}}) {
        Messages::LevelRePlay(Replay::AsBefore);
        game()->object().Get<LevelSounds>()->UseBall({goodSound, perfectSound});
        pilot->offCentre = offCentre;
        Begin(0);
        ASSERT_TRUE(WaitUntil([] { return game()->run.target > 1; }, 12));
        // Gives the landing's sound a moment to reach the output that is examined next.
        Wait(0.05f);
        const auto sounds = [](float sample) { return std::abs(sample) > 0.001f; };
        EXPECT_EQ(isHeard, std::ranges::any_of(Sound::LastOutput(), sounds))
            << offCentre << " off centre, perfect sound: " << perfectSound;
    }
}

TEST_F(Level, AReviveContinuesInTime) {
    OpenLevel(1001);
    Begin(8);
    for (int fall = 1; fall <= 3; ++fall) {
        Fall();
        EXPECT_EQ(State::Fallen, performance()->state);
        EXPECT_EQ(0, game()->run.score.lives);
        EXPECT_EQ(1, Time::scale);
        Messages::LevelRevive();
        // Sent at once, while the first revive is still counting down.
        Messages::LevelRevive(); // the second revive has no effect
        EXPECT_EQ(3, game()->run.score.lives);
        // The countdown is still running after 2.9 seconds and has to be over 5 seconds later.
        Wait(2.9f);
        EXPECT_EQ(State::Resuming, performance()->state);
        Wait(5);
        EXPECT_TRUE(performance()->IsPlaying());
        // One miss per fall: neither the revive nor the countdown may add another.
        EXPECT_EQ(fall, game()->misses);
        ExpectInTime("revived");
    }
    ASSERT_TRUE(WaitUntil([this] { return windows.contains("SettlementWndNew"); }));
    EXPECT_EQ(3, game()->misses);
}

TEST_F(Level, EveryBuffWorks) {
    OpenLevel(1007);
    Begin(0);
    EXPECT_FLOAT_EQ(3.24f, LandingReach(BlockType::Default, game()->run.widths));
    const auto play = [&](int ball) {
        // The ball is changed between the replay and the start, so each buff is tested on a fresh
        // run and none carries over from the ball before.
        Messages::LevelRePlay(Replay::AsBefore);
        PlayerAccount::ballInUse = ball;
        Begin(0);
    };
    play(4008); // drum: wider blocks
    // The reach grows from 3.24 to about 3.402.
    EXPECT_NEAR(1.05f * 3.24f, LandingReach(BlockType::Default, game()->run.widths), 1e-4f);
    play(4012); // prism: the first three good landings are perfect
    pilot->offCentre = 2;
    // An offset of 2 normally makes a landing good. The first three are raised to perfect, so the
    // first good one counted is the fourth landing.
    ASSERT_TRUE(WaitUntil([&] { return game()->run.score.goodCount == 1; }, 30));
    EXPECT_EQ(3, game()->run.score.perfectCount);
    pilot->offCentre = 0;
    play(4011); // buoy: one more life after a revive
    // The extra life must not be there yet; it comes with the revive below, which gives 4 instead
    // of 3.
    EXPECT_EQ(3, game()->run.score.lives);
    Fall();
    Messages::LevelRevive();
    EXPECT_EQ(4, game()->run.score.lives);
    play(4030); // whale: one more life from the start
    EXPECT_EQ(4, game()->run.score.lives);
    play(4004); // record: more points
    EXPECT_FLOAT_EQ(1.1f, game()->run.score.scoreRate);
    play(4013); // daybreak: a wider perfect zone
    EXPECT_FLOAT_EQ(1.1f, game()->run.widths.perfect);
    play(4003); // moon: more diamonds, paid with the result
    EXPECT_FLOAT_EQ(1.1f, game()->run.score.diamondRate);
}

TEST_F(Level, EndlessRunsSpeedUpEachRound) {
    OpenLevel(1007, SongData::Endless);
    DebugSettings::steersItself = true;
    std::vector<int> rounds;
    Messages::LevelRoundTransition.Add(*game(), [&](int round) { rounds.push_back(round); });
    Begin(0);
    double speed = 1;
    for (int round = 1; round <= 3; ++round) {
        // The condition is also a check: it runs again and again during the wait and compares the
        // speed with the one seen before. The speed may not drop, and may rise by less than 0.04
        // at a time.
        ASSERT_TRUE(WaitUntil([&] {
            EXPECT_LT(performance()->clock.speed, speed + 0.04) << "the speed rises in small steps";
            EXPECT_GE(performance()->clock.speed, speed);
            speed = performance()->clock.speed;
            // The first round sends no transition, so round 3 is under way once two have arrived.
            // Ten seconds into the round, the rise in speed must be complete.
            return int(rounds.size()) == round - 1 && performance()->clock.seconds > 9.99;
        }));
        // Gives 1.03, 1.18 and 1.33 for the three rounds.
        EXPECT_FLOAT_EQ(0.88f + 0.15f * float(round), float(speed));
        ExpectInTime(fmt::format("round {}", round));
    }
    EXPECT_EQ((std::vector{2, 3}), rounds);
    EXPECT_EQ(3, game()->run.score.stars);
    EXPECT_EQ(0, game()->misses);
}

TEST_F(Level, RoadAndMusicStayInSyncThroughAnyInterruption) {
    // These run one after another in the same run, so a small shift left behind by one of them
    // would still be there for the next.
    const std::pair<const char*, std::function<void()>> interruptions[] = {
        {"pause",
         [&] {
             Messages::LevelPause();
             Wait(1);
             EXPECT_TRUE(windows.contains("PauseWnd"));
             Messages::LevelResume();
         }},
        {"minimised",
         [&] {
             Minimise();
             EXPECT_EQ(State::Paused, performance()->state);
             Messages::LevelResume();
         }},
        {"minimised during the countdown",
         [&] {
             Messages::LevelPause();
             Messages::LevelResume();
             Wait(2);
             Minimise();
             // Longer than the rest of the countdown, so a countdown that went on while minimised
             // would have started the game by now.
             Wait(5);
             EXPECT_EQ(State::Paused, performance()->state) << "a minimised game stays paused";
             Messages::LevelResume();
         }},
        {"resumed twice, then without a countdown",
         [&] {
             Messages::LevelPause();
             Messages::LevelResume();
             Wait(1);
             Messages::LevelResume();
             // Starts playing without waiting for the countdown. The wait of 4 seconds then passes
             // the moment at which the countdown would have ended, which must not disturb the
             // music.
             performance()->Continue();
             Wait(4);
         }},
        {"losing focus",
         [&] {
             Hooks::Focus(false);
             Wait(1);
             Hooks::Focus(true);
             EXPECT_EQ(State::Paused, performance()->state) << "the game pauses when it loses focus";
             Messages::LevelResume();
         }},
        {"messages that do not apply",
         [&] {
             // The level is already playing, so none of these may restart it, move the clock or
             // begin a countdown.
             Messages::LevelStart();
             Messages::LevelRevive();
             Messages::LevelResume();
         }},
    };
    for (int delay : {0, -200, 150}) {
        OpenLevel(1012);
        Settings::isSoundOn = false; // so that only the music is compared
        Settings::musicDelay = delay;
        Begin(2.3f);
        for (auto& [what, interrupt] : interruptions) {
            interrupt();
            // Long enough for a countdown started by the interruption to end, so the game must be
            // playing again.
            Wait(3.77f);
            EXPECT_TRUE(performance()->IsPlaying()) << what;
            ExpectInTime(what);
        }
        EXPECT_EQ(0, game()->misses);
    }
}

TEST_F(Level, APauseRestartsTheHopButDoesNotPreventAFall) {
    OpenLevel(1007);
    Begin(10);
    const LevelRun& run = game()->run;
    const auto fallsAfterPause = [&] {
        // The block the ball is flying to. If it is still the target at the end, the ball has
        // missed it.
        const int block = run.target;
        // Pauses just 0.05 seconds before the landing, when the outcome of the hop is nearly
        // settled.
        EXPECT_TRUE(WaitUntil([&] { return performance()->now() > run.hop.LandTime() - 0.05f; }, 5));
        Messages::LevelPause();
        Messages::LevelResume();
        // Resuming takes the clock back to the start of the hop and the ball back to the block it
        // left, so that the player gets the whole hop again.
        EXPECT_EQ(run.hop.start, performance()->now());
        EXPECT_EQ(run.Block(block - 1, run.hop.start).x, run.x);
        // Whichever comes first ends the wait: the next target after a landing, or the death of
        // the run.
        EXPECT_TRUE(WaitUntil([&] { return run.target > block || run.state == LevelRun::State::Dead; }, 6));
        return run.target == block;
    };
    EXPECT_FALSE(fallsAfterPause());
    // The same pause with a pilot that steers past the block: going back to the start of the hop
    // must not save the ball.
    pilot->offCentre = 9;
    EXPECT_TRUE(fallsAfterPause());
}

TEST_F(Level, StaysInTimeWhenMinimised) {
    const auto skipTo = [](double seconds) {
        // Lets the run get going before the clock is moved; the step afterwards makes the game act
        // on the new time.
        Wait(0.5f);
        performance()->clock.seconds = seconds;
        Step();
    };
    const auto end = [] { return double(game()->run.points.back().landTime); };
    const struct {
        const char* moment;
        SongData::Mode mode;
        std::function<void()> getThere;
        // True where so little of the song is left that the level must end with its result instead
        // of playing on.
        bool ends = false;
    } cases[] = {
        {"before the first note", SongData::Normal, [&] { Wait(0.05f); }},
        {"during the countdown after a revive", SongData::Normal,
         [&] {
             // Self-steering is on for these cases and would keep the ball on the road, so it is
             // turned off for this run before the fall.
             game()->run.steersItself = false;
             Fall();
             Messages::LevelRevive();
             Wait(1);
         }},
        {"while the ball falls", SongData::Normal,
         [&] {
             Wait(2);
             Messages::LevelGameMiss();
             Wait(0.3f);
             // Minimises the game during the fall itself; the revive window must still come. After
             // the revive, the shared code below minimises it once more, this time in the
             // countdown.
             Minimise();
             EXPECT_TRUE(WaitUntil([&] { return windows.contains("ReviveWnd"); }, 2));
             Messages::LevelRevive();
         }},
        {"in the last second", SongData::Normal, [&] { skipTo(end() - 0.5); }, true},
        {"after the last landing", SongData::Normal,
         [&] {
             skipTo(end() - 0.1);
             // From 0.1 seconds before the last landing to about 0.3 after it, where the level is
             // finishing but has no result yet.
             Wait(0.4f);
             EXPECT_EQ(State::Finishing, performance()->state);
         },
         true},
        {"between two rounds", SongData::Endless,
         [&] {
             skipTo(end() - 0.1);
             // The clock is below zero while it counts up to the next round.
             EXPECT_TRUE(WaitUntil([&] { return performance()->clock.seconds < -0.1; }, 2));
         }},
    };
    for (auto& one : cases) {
        SCOPED_TRACE(one.moment);
        OpenLevel(1007, one.mode);
        DebugSettings::steersItself = true;
        Begin(0);
        one.getThere();
        Minimise();
        Messages::LevelResume();
        if (one.ends) {
            EXPECT_TRUE(WaitUntil([this] { return windows.contains("SettlementWndNew"); }, 8));
            EXPECT_TRUE(game()->result.isFinished);
            continue;
        }
        // Leaves time for the countdown after the resume, and for some play after it, before the
        // timing is compared.
        Wait(6);
        EXPECT_TRUE(performance()->IsPlaying());
        ExpectInTime();
    }
}

TEST_F(Level, ADamagedChartStillPlaysOrClosesTheLevel) {
    // Damaged charts are expected to cause warnings, which must not fail this test.
    ignoresWarnings = true;
    const std::string start = "a song\nStartTime\tIsHit\tEndTime\tLine\n";
    const struct {
        const char* what;
        std::string chart;
        // Whether enough of the chart can be used to play it. Otherwise the level must close and
        // return home.
        bool plays;
    } cases[] = {
        {"empty file", "", false},
        {"no notes", start, false},
        {"a word for a number", start + "1000\tseven\n", false},
        {"one note", start + "1000\t0\n", true},
        {"a rail without a head", start + "1000\t10\n1200\t10\n1400\t11\n", true},
        {"only gaps", start + "1000\t1\n1200\t14\n", false},
        {"backwards", start + "3000\t0\n2000\t0\n1000\t0\n4000\t0\n", true},
        {"far beyond the song's end", start + "1000\t0\n900000000\t0\n", true},
        {"a spiral at the very start", start + "0\t2\t500\n600\t2\t600\n900\t0\n", true},
        {"far off the road", start + "1000\t0\t0\t90000\n2000\t99\t0\t-7\n", true},
    };
    for (auto& one : cases) {
        OpenLevel(1007);
        DebugSettings::steersItself = true;
        Files::Write(DIYSongImporter::Folder() / "damaged.txt", one.chart);
        DIYSongRecord own;
        own.songId = -5;
        own.noteName = "damaged";
        // The audio is a real song, so whatever goes wrong comes from the chart.
        own.audioPath = Files::Assets("songs/slow-ferry.flac");
        // `OpenLevel` has already shown a prepare window; without clearing, the wait below would
        // end before the damaged chart is loaded.
        windows.clear();
        Scenes::Load(SceneNames::level, Entry{.song = SongTable::Instance().AddOwnSong(own)});
        Wait(0.1f);
        ASSERT_TRUE(WaitUntil([&] { return windows.contains("PrepareWnd") || Scenes::IsLoaded("home"); }, 5))
            << one.what;
        EXPECT_EQ(one.plays, !Scenes::IsLoaded("home")) << one.what;
        // A playable chart shows the prepare window and no hint box.
        EXPECT_EQ(one.plays, !windows.contains("HintBoxWnd") && windows.contains("PrepareWnd")) << one.what;
        if (!one.plays) continue;
        Begin(0);
        // This limit also holds for the note far beyond the song's end, which must not keep the
        // result waiting.
        EXPECT_TRUE(WaitUntil([this] { return windows.contains("SettlementWndNew"); }, 12)) << one.what;
    }
}

TEST_F(Level, AFallAndARestartRemoveTheSpeedBanner) {
    const auto isShown = [] {
        Frame frame;
        frame.Perspective(60, 0.5f, 1, 700);
        DrawList list;
        // Draws just the banner into an empty list, so the list stays empty exactly when the
        // banner has nothing to show.
        game()->object().Below<SpeedBanner>()->Append(list, View(frame));
        return !list.empty();
    };
    OpenLevel(1007, SongData::Endless);
    Begin(1);
    Messages::EndLessSpeedBannerMove(1.03f);
    Wait(1);
    EXPECT_TRUE(isShown());
    Messages::LevelGameMiss();
    ASSERT_TRUE(WaitUntil([this] { return windows.contains("ReviveWnd"); }, 2));
    EXPECT_FALSE(isShown());
    // Shows the banner again after the fall, so that the restart has one to remove.
    Messages::EndLessSpeedBannerMove(1.03f);
    Wait(1);
    EXPECT_TRUE(isShown());
    Messages::LevelRePlay(Replay::AsBefore);
    // Checked without a step in between: the restart itself must remove the banner, not a later
    // frame.
    EXPECT_FALSE(isShown());
}

TEST_F(Level, OnlyTheFirstSongHasArrowsForBeginners) {
    const auto hasArrows = [] { return std::ranges::any_of(game()->run.points, &NotePoint::hasArrow); };
    OpenLevel(1001);
    EXPECT_TRUE(hasArrows());
    // Forgets the first song's prepare window, so that the wait below is for the second song.
    windows.clear();
    // the first song has no result yet
    Scenes::Load(SceneNames::level, Entry{.song = SongTable::Instance().Find(1007)});
    ASSERT_TRUE(WaitUntil([this] { return windows.contains("PrepareWnd"); }, 5));
    EXPECT_FALSE(hasArrows());
}
