#include "dev/DeveloperBar.h"

#include "content/Localize.h"
#include "core/DebugSettings.h"
#include "core/GameLog.h"
#include "engine/input/Input.h"
#include "engine/time/Time.h"
#include "play/GameScene.h"
#include "ui/UIRoot.h"

#include <SDL_keycode.h>

REGISTER(DeveloperBar)

void DeveloperBar::Show() { Create<DeveloperBar>(UIRoot::Instance().SafeLayer(UILayer::Guide)); }

void DeveloperBar::OnCreate() {
    btnLast->onClick = [this] { ChangeLanguage(-1); };
    btnNext->onClick = [this] { ChangeLanguage(1); };
}

void DeveloperBar::OnFrame() {
    HearKeys();
    CountFrames();
}

void DeveloperBar::HearKeys() {
    auto game = GameScene::Instance();
    if (!game) return;
    for (bool on : {true, false}) {
        if (Input::Pressed(on ? SDLK_q : SDLK_w)) game->run.isCheatInGame = DebugSettings::isCheatInGame = on;
        if (Input::Pressed(on ? SDLK_g : SDLK_h)) game->mPassedTime.speed = on ? 5 : 1;
    }
    if (!Input::Pressed(SDLK_a) || !game->IsPlaying()) return;
    game->ShowGameOver();
}

void DeveloperBar::CountFrames() {
    ++frames;
    if (Time::real - since < 0.5) return;
    const double rate = frames / (Time::real - since);
    fpsText->text = fmt::format("{:.0f}", rate);
    frames = 0;
    since = Time::real;
    if (rate >= DebugSettings::FPSMin) return;
    auto game = GameScene::Instance();
    GameLog::Debug("{0:0} frames a second{1}", rate,
                   game ? fmt::format(", {:.1f} s into the song", game->mPassedTime.seconds) : "");
}

/// An unknown language is followed by the first one, and comes after the last.
void DeveloperBar::ChangeLanguage(int step) {
    auto& all = LanguageManager::SupportedList();
    const int count = int(all.size());
    if (count == 0) return;
    int now = 0;
    while (now < count && all[size_t(now)].name != *LanguageManager::present) ++now;
    if (now == count) now = step > 0 ? -1 : 0;
    LanguageManager::present = all[size_t((now + step + count) % count)].name;
    language->text = *LanguageManager::present;
    LanguageManager::InitLanguage();
}
