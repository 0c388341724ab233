/*
 * Runs a small bar of developer tools on top of the game. OnCreate connects the buttons and
 * listens to the performance, and from then on OnFrame handles keys, measures the frame rate and
 * optionally slows the frame down. The keys act directly on shared state such as DebugSettings and
 * the current GameScene, so their effect isn't kept in the bar.
 */
#include "dev/DeveloperBar.h"

#include "content/Languages.h"
#include "core/DebugSettings.h"
#include "core/Messages.h"
#include "dev/CheatWnd2.h"
#include "dev/ShakeSettings.h"
#include "engine/base/Geometry.h"
#include "engine/base/Log.h"
#include "engine/input/Input.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "play/GameScene.h"
#include "ui/UIBadgeTip.h"
#include "ui/UIRoot.h"

#include <SDL_keycode.h>
#include <thread>

REGISTER(DeveloperBar)

void DeveloperBar::Show() { Create<DeveloperBar>(UIRoot::Instance().SafeLayer(UILayer::Guide)); }

void DeveloperBar::OnCreate() {
    btnWorkshop->onClick = [] { CheatWnd2::Open(); };
    btnLast->onClick = [this] { ChangeLanguage(-1); };
    btnNext->onClick = [this] { ChangeLanguage(1); };
    Performance::StateChanged.Add(*this, [](auto now, auto) {
        if (now == Performance::State::Waiting) ShakeSettings::Apply();
    });
}

void DeveloperBar::OnFrame() {
    HandleKeys();
    CountFrames();
    // Blocks for `extraFrameMs` in each frame, which imitates a slower machine. The frame rate
    // measured above includes this delay.
    std::this_thread::sleep_for(std::chrono::milliseconds(DebugSettings::extraFrameMs));
}

void DeveloperBar::HandleKeys() {
    // Fetched before F1 is handled. In the frame in which F1 closes the workshop, the check below
    // therefore still returns, and the other keys work from the next frame on.
    auto workshop = CheatWnd2::Instance();
    if (Input::Pressed(SDLK_F1)) workshop ? workshop->Close() : void(CheatWnd2::Open());
    if (workshop) return; // in the workshop, the keys type letters
    if (Input::Pressed(SDLK_p)) Messages::Shake(0);
    if (Input::Pressed(SDLK_n)) UIRoot::Instance().BadgeTip()->Show(SongTable::Instance().Listed().front()->Name);
    if (Input::Pressed(SDLK_m)) UIRoot::Instance().BadgeTip()->Slide(false);
    auto game = GameScene::Instance();
    if (!game) return;
    // The first key of each pair switches on, the second off. If both are pressed in the same
    // frame, off wins because it comes second.
    for (bool on : {true, false}) {
        if (Input::Pressed(on ? SDLK_q : SDLK_w)) DebugSettings::steersItself = on;
        if (Input::Pressed(on ? SDLK_d : SDLK_f)) game->run.widths.isInvincible = on;
        if (Input::Pressed(on ? SDLK_g : SDLK_h)) DebugSettings::songSpeed = on ? 5.0f : 1.0f;
    }
    if (Input::Pressed(SDLK_r)) rhythm->object().SetActive(!rhythm->object().isActive());
    if (Input::Pressed(SDLK_a) && Performance::Instance()->IsPlaying()) game->EndRun();
}

void DeveloperBar::CountFrames() {
    ++frames;
    // Averages over at least half a second to keep the number readable: 30 frames in 0.5 s show as
    // 60.
    if (Time::real - countedSince < 0.5) return;
    const double framesPerSecond = frames / (Time::real - countedSince);
    fpsText->text = fmt::format("{:.0f}", framesPerSecond);
    frames = 0;
    countedSince = Time::real;
    if (framesPerSecond >= DebugSettings::minFrameRate) return;
    auto song = Performance::Instance();
    Log::Debug("{:.0f} frames per second{}", framesPerSecond,
               song ? fmt::format(", {:.1f} s into the song", song->clock.seconds) : "");
}

/// Moves to the next or previous language, or to the first or last one if the current language is unknown.
void DeveloperBar::ChangeLanguage(int step) {
    auto& all = Languages::All();
    const int count = int(all.size());
    if (count == 0) return;
    int now = 0;
    while (now < count && all[size_t(now)].name != *Languages::current) ++now;
    // Chosen so that adding `step` lands on an end of the list: -1 + 1 gives 0, the first
    // language, and 0 - 1 wraps to the last.
    if (now == count) now = step > 0 ? -1 : 0;
    Languages::current = all[size_t(Geometry::Wrap(now + step, count))].name;
    language->text = *Languages::current;
    Languages::Load();
}
