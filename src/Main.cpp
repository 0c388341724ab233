#include "app/StartGame.h"
#include "content/Collection.h"
#include "content/Languages.h"
#include "core/Settings.h"
#include "core/Startup.h"
#include "core/Switches.h"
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
#include "home/DIYSearchWnd.h"
#include "home/SongMaker.h"
#include "side/ThreeGemWnd.h"
#include "ui/UIRoot.h"
#include "world/Worlds.h"

#include <SDL.h>
#include <csignal>
#include <cstdlib>
#include <malloc.h>
#include <pwd.h>
#include <unistd.h>

namespace {

STORED(int, windowWidth, "WindowWidth", 0);
STORED(int, windowHeight, "WindowHeight", 0);
STORED(bool, isFullScreen, "IsFullScreen", false);
STORED(bool, isMaximised, "IsMaximised", false);

/// Saves the window's size and state for the next start.
void SaveWindow() {
    const ivec2 size = Screen::WindowSize();
    if (windowWidth != size.x) windowWidth = size.x;
    if (windowHeight != size.y) windowHeight = size.y;
    if (isFullScreen != Screen::IsFullScreen()) isFullScreen = Screen::IsFullScreen();
    if (isMaximised != Screen::IsMaximised()) isMaximised = Screen::IsMaximised();
}

void SetWindowIcon() {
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

/// Takes the screenshots that are due, or all that are left if this is the last frame. Returns false if one can't be
/// saved. After the last one the game quits, unless `seconds` says how long it runs.
bool TakeShots(Options& options, bool isLastFrame) {
    bool succeeded = true;
    const auto taken = std::erase_if(options.shots, [&](const Options::Shot& shot) {
        const bool isEarly = Time::real < shot.at;
        if (isEarly && !isLastFrame) return false;
        if (isEarly) Log::Warning("{}: taken after {:.1f} seconds, when the game ended", shot.file, Time::real);
        succeeded &= Screen::Capture(options.size, [] { Loop::OnDraw()(); }).Save(shot.file);
        return true;
    });
    if (taken && options.shots.empty() && options.seconds == 0) Program::Quit();
    return succeeded;
}

void StartLevel(const Options& options) {
    const auto mode = options.isEndless ? SongData::Endless : options.isHard ? SongData::Hard : SongData::Normal;
    if (!options.side.empty())
        QuickStart::PlaySide(options.side, options.song);
    else if (options.ownSong.empty())
        QuickStart::Play(options.song.value_or(1007), mode);
    else
        QuickStart::Play(options.ownSong);
    if (!options.hasAutopilot) return;
    auto pilot = SceneObject::New("autopilot");
    pilot->SurviveSceneChanges();
    pilot->Add<Autopilot>();
}

void UseItems(const Options& options) {
    Switches::Now().hasUnlockAllItems |= options.ball || options.blocks || options.ornament;
    if (options.ball) Collection::Use({.kind = Reward::Ball, .id = *options.ball});
    if (options.blocks) Collection::Use({.kind = Reward::Blocks, .id = *options.blocks});
    if (options.ornament) Collection::Use({.kind = Reward::Ornament, .id = *options.ornament});
}

void StartWith(const Options& options) {
    if (!options.language.empty()) Languages::current = options.language;
    if (options.hasFewEffects) Settings::hasFewEffects = true;
    if (options.world) Worlds::lockedWorld = *options.world;
    if (options.hasDeveloperKeys) DeveloperBar::Show();
    if (!options.isHeadless) SetWindowIcon();
    if (!options.window.empty())
        WindowSample::Begin(options.window);
    else if (options.StartsLevel())
        StartLevel(options);
    else
        StartGame();
}

/// Returns true if the player's own song couldn't be made into a road.
bool HasSongFailed(const Options& options) {
    return !options.ownSong.empty() && !SongMaker::ProblemOf(std::filesystem::absolute(options.ownSong)).empty();
}

/// Returns true if the game should quit: after `seconds`, or after the autopilot's song if statistics are on.
bool IsDone(const Options& options) {
    if (options.seconds > 0) return Time::real >= options.seconds;
    if (!options.hasAutopilot || !options.printsStats) return false;
    if (ThreeGemWnd::Instance() || (DIYSearchWnd::Instance() && HasSongFailed(options))) return true;
    const auto song = Performance::Instance();
    return song && (song->state == Performance::State::Fallen || song->state == Performance::State::Over);
}

/// Sets HOME if the program that started the game hasn't. The game needs it to find the saves and the player's music.
void FindHome() {
    const char* home = std::getenv("HOME");
    if (home && *home) return;
    if (const passwd* user = getpwuid(getuid())) setenv("HOME", user->pw_dir, true);
}

/// Lets the game quit as usual when its terminal is closed, so that the current run still counts. With nohup, the game
/// plays on.
void QuitWithTerminal() {
    if (std::signal(SIGHUP, SIG_IGN) != SIG_IGN) std::signal(SIGHUP, [](int) { std::raise(SIGTERM); });
}

/// Opens the saves. Returns false if another running game uses them, because this one couldn't save any progress.
/// Developer runs then start anyway, but save nothing.
bool OpenSaves(const Options& options) {
    const bool isFresh = options.data.empty() && options.IsDeveloperRun();
    if (isFresh) Files::SetSavesFolder(Files::Saves("look"));
    if (!options.data.empty()) Files::SetSavesFolder(options.data);
    Log::WriteErrorsTo(Files::Saves("errors.log"));
    const bool canSave = Files::Claim(Files::Saves("running"));
    if (!canSave && !options.IsDeveloperRun()) {
        Log::Error("Songroad is already running. To start a second one, give it its own saves: --data DIR");
        return false;
    }
    // Empty the saves of a fresh run. In other saves, only remove files that a killed game left half written.
    if (canSave)
        for (const auto& file :
             Files::List(Files::Saves(), isFresh ? "*" : std::string("*") + Files::unfinished, Files::Depth::Deep))
            if (file != Files::Saves("running")) Files::Remove(file);
    if (!canSave && !isFresh) Log::Warning("Songroad is already running, so this one saves nothing");
    Store::Open(Files::Saves("songroad.db"), canSave);
    return true;
}

} // namespace

int main(int count, char** words) {
    std::signal(SIGPIPE, SIG_IGN);      // the program that reads the log may end before the game
    mallopt(M_MMAP_THRESHOLD, 1 << 20); // frees the memory of decoded songs at once, without leaving gaps
    QuitWithTerminal();
    FindHome();
    auto options = Options::Read(count, words);
    if (!options) return 2;
    if (!options->output.empty()) {
        fmt::print("{}", options->output);
        return 0;
    }
    std::string error; // last error before the game started
    if (options->isFromMenu && !options->isHeadless && !isatty(STDERR_FILENO))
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

    const bool isPlayersWindow = !options->isHeadless && !options->hasSize;
    bool succeeded = true;
    std::optional<Stats> stats;
    if (options->printsStats) stats.emplace();
    std::optional<Film> film;
    if (!options->film.empty()) film.emplace(options->film, options->size);
    Program::OnFrame().Add([&] {
        if (stats) stats->MeasureFrame();
        const bool isDone = IsDone(*options);
        succeeded &= TakeShots(*options, isDone);
        if (film) film->Capture();
        if (isPlayersWindow) SaveWindow();
        if (isDone) Program::Quit();
        if (stats && Program::IsQuitting()) stats->Print();
        if (Program::IsQuitting()) succeeded &= !HasSongFailed(*options);
    });
    const Program::Options program{.title = "Songroad",
                                   .size = isPlayersWindow ? ivec2(*windowWidth, *windowHeight) : options->size,
                                   .isFullScreen = isPlayersWindow && isFullScreen,
                                   .isMaximised = isPlayersWindow && isMaximised,
                                   .isHeadless = options->isHeadless,
                                   .draws = !options->isHeadless || options->printsStats || options->TakesScreenshots(),
                                   .drawsEveryFrame = !options->isHeadless || options->printsStats};
    const bool hasStarted = Program::Run(program, [&] {
        Log::Listen({});
        StartWith(*options);
        Startup::isReady.Follow(UIRoot::Instance(), [&](bool isReady) {
            if (!isReady) return;
            if (options->IdsExist()) return UseItems(*options);
            succeeded = false;
            Program::Quit();
        });
    });
    if (film) film->End();
    if (!hasStarted) return fail();
    return succeeded ? 0 : 1;
}
