/*
 * Checks the window in which players match the music to their taps. The fixture opens the panel
 * and can tap along by listening to the game's sound output, so the tests need no knowledge of
 * when beats are due. The panel shows seconds while Settings::musicDelay holds thousandths, and
 * its sign is the reverse of the lateness: late taps give a negative delay. Changes stay in the
 * panel until they are saved, except that Default applies at once.
 */
#include "settings/AdjustDelayWnd.h"

#include "core/Counters.h"
#include "core/Settings.h"
#include "core/Tutorial.h"
#include "dev/QuickStart.h"
#include "engine/sound/Sound.h"
#include "level_ui/PrepareWnd.h"
#include "level_ui/SensitiveWnd.h"
#include "support/Play.h"

#include <SDL_keycode.h>

namespace {

struct Calibration : Play {
    Ref<SweepMusicAdjustmentPanel> OpenPanel() {
        Start();
        WindowRegistry::CloseAll();
        return Reopen();
    }
    Ref<SweepMusicAdjustmentPanel> Reopen() {
        auto panel = AdjustDelayWnd::Open()->panel;
        Wait(0.4f); // new buttons ignore quick second taps
        return panel;
    }
    /// Taps `late` seconds after every beat.
    void TapAlong(const Control& track, float late, float seconds) {
        // Seconds since the sound was last louder than 0.02. A beat needs more than 0.3 of them
        // before it, so the fading end of a beat isn't taken for a new one.
        float quiet = 0;
        std::vector<float> due;
        for (float time = 0; time < seconds; time += 1 / 60.0f) {
            Step();
            float loudest = 0;
            for (float sample : Sound::LastOutput()) loudest = std::max(loudest, std::abs(sample));
            // Has to come before `quiet` is updated, because the beat itself sets it back to 0.
            if (loudest > 0.05f && quiet > 0.3f) due.push_back(time + late);
            quiet = loudest > 0.02f ? 0 : quiet + 1 / 60.0f;
            // A beat heard at 1.0 with `late` at 0.15 is due at 1.15, and the tap comes in the
            // first frame from about 1.142 on, half a frame early at most.
            if (due.empty() || time + 1 / 120.0f < due.front()) continue; // tap in the frame nearest to the due time
            due.erase(due.begin());
            const vec2 place = Canvas::ToPixels(track.rect().inCanvas().middle());
            Input::Feed({.kind = InputEvent::Press, .finger = 1, .position = place});
            Input::Feed({.kind = InputEvent::Release, .finger = 1, .position = place});
        }
    }
};

} // namespace

TEST_F(Calibration, TappingAlongOnceFindsTheDelay) {
    for (float late : {0.0f, 0.15f, 0.3f}) {
        auto panel = OpenPanel();
        TapAlong(*panel->track, late, 4);
        Tap(*panel->track); // off the beat
        EXPECT_EQ("@delay_done", panel->tapText->text) << late;
        Tap(*panel->btnSave);
        // Tapping 0.15 seconds late must save about -150. The 25 to spare is one and a half frames
        // of 1/60 second.
        EXPECT_NEAR(-1000 * late, Settings::musicDelay, 25);
        EXPECT_FALSE(AdjustDelayWnd::Instance());
    }
}

TEST_F(Calibration, TapsOffTheBeatAreNotAccepted) {
    const auto panel = OpenPanel();
    const std::string before = panel->delayText->text;
    for (int taps = 0; taps < 24; ++taps) {
        Tap(*panel->track);
        Wait(0.5f);
        EXPECT_EQ("@delay_tap", panel->tapText->text) << taps;
    }
    EXPECT_EQ(before, panel->delayText->text);
}

TEST_F(Calibration, OnlySaveAndDefaultChangeTheDelay) {
    auto panel = OpenPanel();
    // Differs from what the panel shows from here on, so Cancel is seen to leave the setting
    // alone.
    Settings::musicDelay = 70;
    panel->delaySlider->Set(0.2895f);
    EXPECT_EQ("+0.29 s", panel->delayText->text);
    EXPECT_FALSE(panel->lateText->isShown());
    panel->delaySlider->Set(-0.2f);
    EXPECT_TRUE(panel->lateText->isShown());
    // The slider is moved again after this, since the hint is checked after a change of the delay.
    // A negative delay shows it only while landing sounds are on.
    Settings::areLandingSoundsOn = false;
    panel->delaySlider->Set(-0.3f);
    EXPECT_FALSE(panel->lateText->isShown());
    panel->delaySlider->Set(0.6f);
    Wait(1);
    EXPECT_LE(panel->beat[0]->rect().inCanvas().high.y, panel->track->rect().inCanvas().high.y);
    Tap(*panel->btnCancel);
    EXPECT_EQ(70, Settings::musicDelay);

    panel = Reopen();
    EXPECT_EQ("+0.07 s", panel->delayText->text);
    // One press takes off 10, so 70 becomes 60.
    Tap(*panel->btnLess);
    Tap(*panel->btnSave);
    EXPECT_EQ(60, Settings::musicDelay);

    panel = Reopen();
    // Takes effect without Save, unlike the slider and the buttons for less and more.
    Tap(*panel->btnDefault);
    EXPECT_EQ(0, Settings::musicDelay);
}

TEST_F(Calibration, OpensBeforeASongAndReturnsToPrepareWnd) {
    Start([] { Tutorial::Skip(); });
    Counters::prepareWindowsShown = 1; // otherwise the guide opens first
    QuickStart::Play(1007);
    ASSERT_TRUE(WaitUntil([] { return bool(PrepareWnd::Instance()); }, 10)) << log;
    Wait(0.5f);
    Tap(*PrepareWnd::Instance()->btnSensitivity);
    Wait(0.5f);
    Tap(*SensitiveWnd::Instance()->btnDelay);
    Wait(0.5f);
    ASSERT_TRUE(AdjustDelayWnd::Instance());
    Tap(*AdjustDelayWnd::Instance()->panel->btnMore);
    Tap(*AdjustDelayWnd::Instance()->panel->btnSave);
    Wait(0.5f);
    EXPECT_EQ(10, Settings::musicDelay);
    EXPECT_TRUE(PrepareWnd::Instance() && PrepareWnd::Instance()->isShown());
    EXPECT_FALSE(performance()->IsPlaying());
}

TEST_F(Calibration, ArrowKeysAdjustAndSpaceTapsAlong) {
    auto panel = OpenPanel();
    const auto press = [](int key) {
        PressKey(key);
        Wait(0.05f);
    };
    // Each arrow moves the delay by a hundredth: three up and one down make +0.02.
    for (int key : {SDLK_RIGHT, SDLK_RIGHT, SDLK_RIGHT, SDLK_LEFT}) press(key);
    EXPECT_EQ("+0.02 s", panel->delayText->text);
    EXPECT_FALSE(panel->tapMark->isActive());
    Wait(1.2f); // until the first beat
    press(SDLK_RETURN);
    // `panel` is checked first because Enter would close the window if it pressed a button such as
    // Save.
    EXPECT_TRUE(panel && panel->tapMark->isActive()) << "Enter taps as long as no button is chosen";
    // Cleared by hand, so that the next check can succeed only through a new tap.
    panel->tapMark->SetActive(false);
    // Once the ring is on a button, left and right move it instead of the delay, so the text must
    // stay the same.
    for (int key : {SDLK_DOWN, SDLK_LEFT, SDLK_RIGHT}) press(key); // the ring moves off the Save button and back again
    EXPECT_EQ("+0.02 s", panel->delayText->text);
    Wait(0.4f);
    press(SDLK_SPACE);
    EXPECT_TRUE(panel && panel->tapMark->isActive());
    for (int key : {SDLK_UP, SDLK_LEFT}) press(key);
    panel->tapMark->SetActive(false);
    Wait(0.4f);
    press(SDLK_SPACE);
    EXPECT_TRUE(panel && panel->tapMark->isActive()) << "the space bar taps even if the ring is on a button";
    Wait(0.4f);
    // Unlike the space bar, Enter presses the button under the ring, which closes the window.
    press(SDLK_RETURN);
    EXPECT_FALSE(AdjustDelayWnd::Instance());
}

TEST(SweepMusicAdjustmentPanel, ConvertsDelaysToHundredths) {
    // Fractions are cut off towards zero, so 12.89 gives 12 and -0.89 gives 0, but 12.95 is near
    // enough to count as 13. That also keeps 0.29, which a float can't hold exactly, from becoming
    // 28. Results stay between -40 and 60.
    const std::pair<float, int> cases[] = {{0.1289f, 12}, {0.1295f, 13}, {-0.0089f, 0}, {0.0089f, 0},
                                           {0.29f, 29},   {-0.4f, -40},  {-2, -40},     {7, 60}};
    for (auto [seconds, hundredths] : cases)
        EXPECT_EQ(hundredths, SweepMusicAdjustmentPanel::ToHundredths(seconds)) << seconds;
}
