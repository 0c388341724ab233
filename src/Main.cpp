#include "app/StartGame.h"
#include "content/Localize.h"
#include "core/GameContext.h"
#include "core/Switches.h"
#include "core/Settings.h"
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

#include <filesystem>

namespace {

/// Takes the pictures that are due. The last one ends the game, unless that has a time of its own.
void TakeShots(Options& options) {
    const auto taken = std::erase_if(options.shots, [&](const Options::Shot& shot) {
        if (Time::real < shot.at) return false;
        Screen::Shot(options.size, [] { Loop::OnDraw()(); }).Save(shot.file);
        return true;
    });
    if (taken && options.shots.empty() && options.seconds == 0) Program::Quit();
}

void Film(const Options& options) {
    constexpr double interval = 0.05;
    static int taken = 0;
    if (options.film.empty() || Time::real < taken * interval) return;
    if (taken == 0) std::filesystem::create_directories(options.film);
    const auto file = fmt::format("{}/{:05}.png", options.film, taken++);
    Screen::Shot(options.size / 2, [] { Loop::OnDraw()(); }).Save(file);
}

void PlayAtOnce(const Options& options) {
    const auto mode = options.endless ? GameScene::Endless : options.hard ? GameScene::Hard : GameScene::Normal;
    if (options.ownSong.empty())
        QuickStart::Play(options.song.value_or(1007), mode);
    else
        QuickStart::Play(options.ownSong);
    if (!options.autopilot) return;
    auto pilot = SceneObject::New("autopilot");
    pilot->SurviveScenes();
    pilot->Add<Autopilot>();
}

void Begin(const Options& options) {
    if (!options.language.empty()) LanguageManager::present = options.language;
    if (options.plain) Settings::fewEffects = true;
    if (options.world) GameContext::lockScene = true, GameContext::lockSceneId = *options.world;
    Switches::Now().hasUnlockAllItems |= options.ball || options.blocks || options.ornament;
    if (options.ball) PlayerAccount::SelectedWeaponId = *options.ball;
    if (options.blocks) PlayerAccount::SelectedBlockId = *options.blocks;
    if (options.ornament) PlayerAccount::SelectedSkin[1] = *options.ornament;
    if (options.dev) DeveloperBar::Show();
    if (!options.window.empty())
        WindowSample::Begin(options.window);
    else if (options.PlaysAtOnce())
        PlayAtOnce(options);
    else
        StartGame();
}

} // namespace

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
    Program::OnFrame().Add([&] {
        stats.Frame();
        TakeShots(*options);
        Film(*options);
        if (options->seconds > 0 && Time::real >= options->seconds) Program::Quit();
        if (options->stats && Program::Quits()) stats.Print();
    });
    const Program::Options program{.title = "Songroad",
                                   .size = options->size,
                                   .headless = options->headless,
                                   .draws = !options->headless || options->stats || options->TakesPictures(),
                                   .drawsAll = !options->headless || options->stats};
    Program::Run(program, [&] { Begin(*options); });
}
