#pragma once
#include "core/Messages.h"
#include "core/Windows.h"
#include "dev/Autopilot.h"
#include "play/GameScene.h"
#include "support/StartedGame.h"
#include "ui/WindowBase.h"

#include <set>

/// The game as it is played: through fingers, messages and time, without a screen.
///
///     OpenLevel(1007);
///     Messages::LevelStart();
///     Wait(12);
///     EXPECT_TRUE(performance()->IsPlaying());
///     ExpectInTime();
///
/// Who tests windows of a level opens them over it:
///
///     OpenLevel(1007);
///     auto prepare = Open<PrepareWnd>();
///     Tap(*prepare->mode[GameScene::Hard]);
class Play : public StartedGame {
protected:
    Play();
    ~Play() override;

    /// A new game that has nothing open but this level. The autopilot plays it as soon as it is started.
    void OpenLevel(int song, GameScene::Mode mode = GameScene::Normal);
    /// From now on every window that is asked for by name counts as there, and `windows` tells which are open.
    void PretendWindows();

    template <class Window>
    Ref<Window> Open() {
        return Window::Open();
    }
    void Tap(const Control& control);
    /// Everything that a finger can press now.
    static std::vector<Ref<Control>> Reachable();
    /// False when it has not come by then.
    bool WaitUntil(const std::function<bool()>& condition, float seconds = 120);
    /// The window is minimised and comes back, which no step of the game sees.
    void Minimise();

    static Ref<GameScene> game() { return GameScene::Instance(); }
    static Ref<Performance> performance() { return Performance::Instance(); }
    /// What comes out of the sound card is the level's song at the level's clock.
    void ExpectInTime(const std::string& when = "");

    std::set<std::string, std::less<>> windows;
    Ref<Autopilot> pilot;
};
