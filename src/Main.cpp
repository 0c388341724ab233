#include "app/StartGame.h"
#include "content/Languages.h"
#include "content/Worlds.h"
#include "core/Settings.h"
#include "core/Switches.h"
#include "data/PlayerAccount.h"
#include "dev/Autopilot.h"
#include "dev/DeveloperBar.h"
#include "dev/Film.h"
#include "dev/Options.h"
#include "dev/QuickStart.h"
#include "dev/Stats.h"
#include "dev/WindowSample.h"
#include "engine/Loop.h"
#include "engine/Program.h"
#include "engine/base/Log.h"
#include "engine/render/Picture.h"
#include "engine/render/Screen.h"
#include "engine/store/Files.h"
#include "engine/store/Store.h"
#include "engine/time/Time.h"
#include "home/SongMaker.h"
#include "side/ThreeGemWnd.h"

#include <SDL.h>
#include <cstdlib>
#include <malloc.h>
#include <pwd.h>
#include <unistd.h>

namespace {

STORED(int, windowWidth, "WindowWidth", 0);
STORED(int, windowHeight, "WindowHeight", 0);
STORED(bool, isFullScreen, "IsFullScreen", false);
STORED(bool, isMaximised, "IsMaximised", false);

/// For the next start.
void KeepWindow() {
    const ivec2 size = Screen::WindowSize();
    if (windowWidth != size.x) windowWidth = size.x;
    if (windowHeight != size.y) windowHeight = size.y;
    if (isFullScreen != Screen::IsFull()) isFullScreen = Screen::IsFull();
    if (isMaximised != Screen::IsMaximised()) isMaximised = Screen::IsMaximised();
}

/// On the desk, and among its windows.
void ShowIcon() {
    const auto file = Files::Read(Files::Assets("backdrops/songroad.png"));
    if (!file) return;
    auto icon = Picture::Decode(std::span(reinterpret_cast<const uint8_t*>(file->data()), file->size()));
    if (!icon) return;
    const ivec2 size = icon->size;
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormatFrom(icon->pixels.data(), size.x, size.y, 32, 4 * size.x, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(SDL_GL_GetCurrentWindow(), surface);
    SDL_FreeSurface(surface);
}

/// Takes the pictures that are due; false when one cannot be saved. The last one ends the game, unless that has a time
/// of its own.
bool TakeShots(Options& options) {
    bool areSaved = true;
    const auto taken = std::erase_if(options.shots, [&](const Options::Shot& shot) {
        if (Time::real < shot.at) return false;
        areSaved &= Screen::Shot(options.size, [] { Loop::OnDraw()(); }).Save(shot.file);
        return true;
    });
    if (taken && options.shots.empty() && options.seconds == 0) Program::Quit();
    return areSaved;
}

void PlayAtOnce(const Options& options) {
    const auto mode = options.endless ? GameScene::Endless : options.hard ? GameScene::Hard : GameScene::Normal;
    if (!options.side.empty())
        QuickStart::PlaySide(options.side, options.song);
    else if (options.ownSong.empty())
        QuickStart::Play(options.song.value_or(1007), mode);
    else
        QuickStart::Play(options.ownSong);
    if (!options.autopilot) return;
    auto pilot = SceneObject::New("autopilot");
    pilot->SurviveScenes();
    pilot->Add<Autopilot>();
}

void Begin(const Options& options) {
    if (!options.language.empty()) Languages::current = options.language;
    if (options.plain) Settings::fewEffects = true;
    if (options.world) Worlds::lockedTo = *options.world;
    Switches::Now().hasUnlockAllItems |= options.ball || options.blocks || options.ornament;
    if (options.ball) PlayerAccount::ballInUse = *options.ball;
    if (options.blocks) PlayerAccount::blocksInUse = *options.blocks;
    if (options.ornament) PlayerAccount::ornamentIn[1] = *options.ornament;
    if (options.dev) DeveloperBar::Show();
    if (!options.headless) ShowIcon();
    if (!options.window.empty())
        WindowSample::Begin(options.window);
    else if (options.PlaysAtOnce())
        PlayAtOnce(options);
    else
        StartGame();
}

/// Whether there is nothing more to see of what was asked for.
bool IsOver(const Options& options) {
    if (options.seconds > 0) return Time::real >= options.seconds;
    if (!options.autopilot || !options.stats) return false;
    if (ThreeGemWnd::Instance()) return true;
    const auto song = Performance::Instance();
    return song && (song->state == Performance::State::Fallen || song->state == Performance::State::Over);
}

/// Some programs start others without HOME. Saves and the player's music are found through it.
void FindHome() {
    const char* home = std::getenv("HOME");
    if (home && *home) return;
    if (const passwd* user = getpwuid(getuid())) setenv("HOME", user->pw_dir, true);
}

/// Another game may have them open. Who only looks needs no saves of his own; a player would lose what he wins.
bool OpenSaves(const Options& options) {
    const bool areLent = options.data.empty() && options.OnlyLooks();
    if (areLent) Files::SetSavesFolder(Files::Saves("look"));
    if (!options.data.empty()) Files::SetSavesFolder(options.data);
    Log::KeepIn(Files::Saves("errors.log"));
    const bool areFree = Files::Claim(Files::Saves("running"));
    if (!areFree && !options.OnlyLooks()) {
        Log::Error("Songroad is already running. To start a second one, give it its own saves: --data DIR");
        return false;
    }
    if (areFree) // kept saves only lose files that a killed game has left half written
        for (const auto& file : Files::List(Files::Saves(), areLent ? "*" : "*.songroad-new", Files::Depth::Deep))
            if (file != Files::Saves("running")) Files::Remove(file);
    if (!areFree) Log::Warning("Songroad is already open: this one saves nothing");
    Store::Open(Files::Saves("songroad.db"), areFree);
    return true;
}

} // namespace

int main(int count, char** words) {
    mallopt(M_MMAP_THRESHOLD, 1 << 20); // decoded songs go back to the system and leave no holes
    FindHome();
    auto options = Options::Read(count, words);
    if (!options) return 2;
    if (!options->answer.empty()) {
        fmt::print("{}", options->answer);
        return 0;
    }
    std::string error; // the last one before the game has started
    if (options->fromMenu && !options->headless && !isatty(STDERR_FILENO))
        Log::Listen([&](Log::Level level, std::string_view line) {
            if (level == Log::Level::Error) error = line;
        });
    const auto fail = [&] {
        Log::Listen({});
        for (size_t colon; (colon = error.find(": ")) != error.npos;)
            error[colon + 1] = '\n'; // the box doesn't wrap lines
        if (!error.empty()) SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Songroad", error.c_str(), nullptr);
        return 1;
    };
    if (!OpenSaves(*options)) return fail();

    const bool isPlayersWindow = !options->headless && !options->hasSize;
    bool hasAll = true, isPlayed = true;
    std::optional<Stats> stats;
    if (options->stats) stats.emplace();
    std::optional<Film> film;
    if (!options->film.empty()) film.emplace(options->film, options->size);
    Program::OnFrame().Add([&] {
        if (stats) stats->Frame();
        hasAll &= TakeShots(*options);
        if (film) film->Frame();
        if (isPlayersWindow) KeepWindow();
        if (IsOver(*options)) Program::Quit();
        if (stats && Program::Quits()) stats->Print();
        if (!options->ownSong.empty() && Program::Quits())
            isPlayed = SongMaker::ProblemOf(std::filesystem::absolute(options->ownSong)).empty();
    });
    const Program::Options program{.title = "Songroad",
                                   .size = isPlayersWindow ? ivec2(*windowWidth, *windowHeight) : options->size,
                                   .full = isPlayersWindow && isFullScreen,
                                   .maximised = isPlayersWindow && isMaximised,
                                   .headless = options->headless,
                                   .draws = !options->headless || options->stats || options->TakesPictures(),
                                   .drawsAll = !options->headless || options->stats};
    const bool hasRun = Program::Run(program, [&] {
        Log::Listen({});
        Begin(*options);
    });
    if (film) film->End();
    if (!hasRun) return fail();
    return hasAll && isPlayed ? 0 : 1;
}
