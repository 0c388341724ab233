#include "app/StartGame.h"
#include "content/Localize.h"
#include "core/GameContext.h"
#include "data/PlayerAccount.h"
#include "dev/Autopilot.h"
#include "dev/DeveloperBar.h"
#include "dev/Options.h"
#include "dev/QuickStart.h"
#include "dev/Stats.h"
#include "dev/WindowSample.h"
#include "engine/Loop.h"
#include "engine/Program.h"
#include "engine/base/Log.h"
#include "engine/render/Screen.h"
#include "engine/store/Files.h"
#include "engine/store/Store.h"
#include "engine/time/Time.h"

int main(int count, char** words) {
    auto options = Options::Read(count, words);
    if (!options) return 2;
    if (!options->data.empty()) Files::KeepIn(options->data);
    if (!options->headless && !Files::Claim(Files::Saves("running"))) {
        Log::Error("Songroad is already open. Another one needs saves of its own: --data DIR");
        return 1;
    }
    Store::Open(Files::Saves("songroad.db"));

    Stats stats;
    auto& shots = options->shots;
    Program::OnFrame().Add([&] {
        stats.Frame();
        for (size_t i = shots.size(); i-- > 0;)
            if (Time::real >= shots[i].at) {
                Screen::Shot(options->size, [] { Loop::OnDraw()(); }).Save(shots[i].file);
                shots.erase(shots.begin() + ptrdiff_t(i));
                if (shots.empty() && options->seconds == 0) Program::Quit();
            }
        if (options->seconds > 0 && Time::real >= options->seconds) {
            if (options->stats) stats.Print();
            Program::Quit();
        }
    });
    if (options->world) GameContext::lockScene = true, GameContext::lockSceneId = *options->world;
    if (options->ball) PlayerAccount::SelectedWeaponId = *options->ball;
    const bool seen = !options->headless || options->stats || !shots.empty();
    const Program::Options program{.title = "Songroad",
                                   .size = options->size,
                                   .headless = options->headless,
                                   .draws = seen,
                                   .drawsAll = !options->headless || options->stats};
    Program::Run(program, [&] {
        const bool asksForMore = !options->window.empty() || options->PlaysAtOnce();
        if (!asksForMore) StartGame();
        if (!options->language.empty()) GameContext::Language = options->language;
        if (options->dev) DeveloperBar::Show();
        if (!options->window.empty()) return WindowSample::Begin(options->window);
        if (!asksForMore) return;
        const auto mode = options->endless ? GameScene::Endless : options->hard ? GameScene::Hard : GameScene::Normal;
        if (options->ownSong.empty())
            QuickStart::Play(options->song.value_or(1007), mode);
        else
            QuickStart::Play(options->ownSong);
        if (!options->autopilot) return;
        auto pilot = SceneObject::New("autopilot");
        pilot->SurviveScenes();
        pilot->Add<Autopilot>();
    });
}
