/*
 * Runs the lantern game inside the whole program and checks what the rules alone can't show:
 * windows, clock, sound, saved results and the way back. Most tests call Enter(), which goes from
 * the main window to a range that is ready to play, and then start a song with Play() or an
 * Autopilot. They read the result from the range's run, while performance() tells the state and
 * the time of the song.
 */
#include "side/LanternRange.h"

#include "core/DebugSettings.h"
#include "core/Settings.h"
#include "core/Tutorial.h"
#include "data/PlayerAccount.h"
#include "dev/QuickStart.h"
#include "engine/sound/Sound.h"
#include "engine/store/Store.h"
#include "home/MainUIWnd.h"
#include "level_ui/PauseWnd.h"
#include "side/ActivityWnd.h"
#include "side/LanternWnd.h"
#include "side/SideRoads.h"
#include "support/Play.h"

namespace {

struct LanternRangeTest : Play {
    // A failed ASSERT only leaves this helper, so tests wrap the call in ASSERT_NO_FATAL_FAILURE
    // to stop as well.
    void Enter() {
        Start([] { Tutorial::Skip(); });
        ASSERT_TRUE(WaitUntil([] { return bool(MainUIWnd::Instance()); }, 20)) << log;
        Wait(2);
        ActivityWnd::Open();
        SideRoads::Enter(SideRoads::Lanterns);
        // The instance is checked before IsReady() because the range doesn't exist yet in the
        // first frames.
        ASSERT_TRUE(WaitUntil([] { return LanternRange::Instance() && LanternRange::Instance()->IsReady(); }, 20))
            << log;
        Wait(2);
    }
    static auto range() { return LanternRange::Instance(); }
};

} // namespace

TEST_F(LanternRangeTest, PlaysASongAndReturnsToTheSideRoads) {
    ASSERT_NO_FATAL_FAILURE(Enter());
    const SongData* first = range()->song;
    Tap(*LanternWnd::Instance()->btnNext);
    EXPECT_NE(first, range()->song);
    // Another song has to be loaded first, so the range must be ready again before the pilot can
    // play.
    ASSERT_TRUE(WaitUntil([] { return range()->IsReady(); }, 20));

    const int before = PlayerAccount::diamonds;
    auto object = SceneObject::New("pilot");
    object->Add<Autopilot>();
    ASSERT_TRUE(WaitUntil([] { return performance()->state == Performance::State::Playing; }, 5));
    Wait(8);
    EXPECT_LT(std::abs(performance()->clockError()), 0.005);

    Tap(*LanternWnd::Instance()->btnPause);
    ASSERT_TRUE(PauseWnd::Instance());
    const double pausedAt = performance()->clock.seconds;
    Wait(2);
    // The times are compared exactly: a paused clock mustn't creep even by a fraction of a frame.
    EXPECT_EQ(pausedAt, performance()->clock.seconds);
    Tap(*PauseWnd::Instance()->btnContinue);
    ASSERT_TRUE(WaitUntil([] { return performance()->state == Performance::State::Playing; }, 5));

    ASSERT_TRUE(WaitUntil([] { return LanternWnd::Instance()->ended->isActive(); })) << log;
    const RunScore& score = range()->run.score;
    // The autopilot is expected to hit everything, so the two perfect grades together account for
    // all beats.
    EXPECT_EQ(score.beats, score.perfectCount + score.perfectPlusCount);
    EXPECT_EQ(score.total, SideRoads::bestScore);
    EXPECT_EQ(before + score.diamonds, PlayerAccount::diamonds);
    Wait(1);
    Tap(*LanternWnd::Instance()->btnBack);
    EXPECT_TRUE(WaitUntil([] { return bool(ActivityWnd::Instance()); }, 20)) << log;
}

TEST_F(LanternRangeTest, DevelopersCanStartItWithAnySong) {
    // This test skips Enter(), so it opens the saved data itself before the quick start.
    Store::Open(Files::Saves("songroad.db"));
    QuickStart::PlaySide("lanterns", 1012);
    ASSERT_TRUE(WaitUntil([] { return range() && range()->IsReady(); }, 20)) << log;
    EXPECT_EQ(1012, range()->song->SongId);
}

TEST_F(LanternRangeTest, EndsWhenThePlayerLightsNothing) {
    ASSERT_NO_FATAL_FAILURE(Enter());
    // The beam at index 0 forgives early misses, which would delay the end, so this test picks
    // another one.
    range()->ChooseBeam(1);
    range()->Play();
    ASSERT_TRUE(WaitUntil([] { return performance()->state == Performance::State::Over; }, 60)) << log;
    EXPECT_LT(range()->run.score.lives, 1);
    Wait(2);
    Tap(*LanternWnd::Instance()->btnAgain);
    EXPECT_EQ(Performance::State::Playing, performance()->state);
    EXPECT_EQ(3, range()->run.score.lives);
}

TEST_F(LanternRangeTest, ALongLanternOnlySoundsWhenItIsLit) {
    ASSERT_NO_FATAL_FAILURE(Enter());
    // With the music silent, whatever is left in the output comes from other sounds, here the
    // lantern.
    Settings::musicVolume = 0;
    range()->Play();
    LanternRun& run = range()->run;
    // The first lantern is moved to the middle and stretched to 3 s. This has to follow Play(), as
    // starting a run builds its lanterns anew. The beam waits at 4, outside the lantern, until its
    // time has come.
    Lantern& first = run.lanterns[0];
    first.x = 0;
    first.end = first.time + 3;
    run.x = 4;
    ASSERT_TRUE(WaitUntil([&] { return performance()->now() >= first.time; }, 10));
    // Plays 12 frames and tells whether any of them was audible. Position and lag are set again
    // before each step, because steering could change them in between.
    const auto isHeard = [&](float x) {
        bool sounds = false;
        for (int frame = 0; frame < 12; ++frame) {
            run.x = x;
            run.steering.lag = 2; // the beam moves to the right
            Step();
            sounds |= std::ranges::any_of(Sound::LastOutput(), [](float sample) { return sample > 0.001f; });
        }
        return sounds;
    };
    EXPECT_FALSE(isHeard(2)) << "the beam moves away";
    EXPECT_TRUE(isHeard(0));
}

TEST_F(LanternRangeTest, ShowsExtraPointsAndFoundDiamonds) {
    ASSERT_NO_FATAL_FAILURE(Enter());
    DebugSettings::steersItself = true; // the beam steers itself to every lantern
    // Beam 0 has the usual double score in a fever and beam 2 doubles it again, hence ×2 and ×4.
    // Both waits are long, as they depend on when the song brings diamonds and a fever.
    for (const int beam : {0, 2}) {
        range()->ChooseBeam(beam);
        range()->Play();
        const auto window = LanternWnd::Instance();
        ASSERT_TRUE(WaitUntil([] { return range()->run.score.diamonds > 0; }, 90)) << log;
        EXPECT_EQ("+1", window->gainedText->object().Get<Text>()->text);
        ASSERT_TRUE(WaitUntil([] { return range()->run.InFever(performance()->now()); }, 90)) << log;
        Wait(0.1f);
        EXPECT_TRUE(window->doubleScoreTips->isShown());
        EXPECT_EQ(beam == 2 ? "×4" : "×2", window->doubleScoreTips->object().Below<Text>()->text);
        // Ends the song early so that the next pass can choose its beam and start again.
        performance()->End(0);
        Wait(0.1f);
    }
}

TEST_F(LanternRangeTest, CountsAsPlayingASong) {
    ASSERT_NO_FATAL_FAILURE(Enter());
    EXPECT_FALSE(Performance::IsOn());
    range()->Play();
    Wait(3);
    EXPECT_TRUE(Performance::IsOn());
    Minimise();
    EXPECT_TRUE(PauseWnd::Instance());
    // A paused song still counts as being played; only the end of the level changes that.
    EXPECT_TRUE(Performance::IsOn());
    Messages::LevelGameOverDirectly();
    EXPECT_FALSE(Performance::IsOn());
}
