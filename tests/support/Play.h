#pragma once
#include "core/Messages.h"
#include "core/Windows.h"
#include "dev/Autopilot.h"
#include "play/GameScene.h"
#include "support/StartedGame.h"
#include "ui/WindowBase.h"

#include <set>

/// Plays the game without a screen. Tests tap, send messages and let time pass.
///
///     OpenLevel(1007);
///     Messages::LevelStart();
///     Wait(12);
///     EXPECT_TRUE(performance()->IsPlaying());
///     ExpectInTime();
///
/// To test a window of a level, open it on top:
///
///     OpenLevel(1007);
///     auto prepare = PrepareWnd::Open();
///     Tap(*prepare->mode[SongData::Hard]);
class Play : public StartedGame {
protected:
    Play();
    ~Play() override;

    /// Restarts the game with only this level open, without its windows. Once the run starts, the autopilot plays it.
    void OpenLevel(int song, SongData::Mode mode = SongData::Normal);
    /// From now on, windows that the game opens by name don't appear. Their names are in `windows` until they are
    /// closed.
    void PretendWindows();

    void Tap(const Control& control);
    /// Turns the wheel down by one notch while the mouse is on this control.
    void TurnWheelOn(const Control& control);
    /// Returns everything that a finger can press right now.
    static std::vector<Ref<Control>> Reachable();
    /// Runs the game until the condition is true. Returns false if that takes longer than `seconds`.
    bool WaitUntil(const std::function<bool()>& condition, float seconds = 120);
    /// Minimises the window and restores it between two frames.
    void Minimise();

    static Ref<GameScene> game() { return GameScene::Instance(); }
    static Ref<Performance> performance() { return Performance::Instance(); }
    /// Fails unless the sound card plays the level's song, in time with the level's clock.
    void ExpectInTime(const std::string& when = "");

    std::set<std::string, std::less<>> windows;
    Ref<Autopilot> pilot;
};
