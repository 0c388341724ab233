/*
 * Runs the whole game inside the test's process, from `Start` to the destructor. Time passes only
 * in `Step`, a sixtieth of a second per call, and `Wait` repeats it. The log listener fills `log`
 * with every line and `complaints` with warnings and errors; `WasLogged` strikes off the expected
 * ones, and the destructor turns the rest into failures.
 */
#include "support/StartedGame.h"

#include "app/StartGame.h"
#include "engine/base/Log.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/sound/AudioFile.h"
#include "engine/sound/Recordings.h"
#include "engine/sound/Sound.h"

#include <SDL_events.h>
#include <thread>

namespace {

/// Resets the game, but keeps home's music in memory, because decoding it takes longer than most tests.
void Reset() {
    Loop::Reset();
    // Both statics are set at the first reset only. Later resets just add the same clip again.
    static const auto file = Files::Assets("songs/harbour-of-lamps.flac");
    static const auto music = AudioFile::Read(file, Sound::rate).clip;
    Recordings::Add(file, music);
}

} // namespace

StartedGame::StartedGame() {
    Log::Listen([this](Log::Level level, std::string_view line) {
        const std::string mark = level == Log::Level::Error     ? "error: "
                                 : level == Log::Level::Warning ? "warning: "
                                                                : "";
        log += mark + std::string(line) + "\n";
        if (!mark.empty()) complaints.push_back(mark + std::string(line));
    });
    Reset();
    Screen::Open({.size = {720, 1280}, .title = "Songroad: a test", .draws = isVisible});
}

StartedGame::~StartedGame() {
    Loop::Reset();
    Loop::waitsForJobs = false;
    // The listener uses `this`, so it has to go before the members do. It stays until after the
    // reset, so that complaints from shutting down count too.
    Log::Listen({});
    if (ignoresWarnings) return;
    for (const auto& complaint : complaints) ADD_FAILURE() << "unexpected in the log: " << complaint;
}

void StartedGame::Start(const std::function<void()>& before) {
    Store::Flush();
    Reset();
    // Forgets the lines of the previous game, including its reset. `complaints` is kept, so
    // earlier warnings still have to be checked.
    log.clear();
    Store::Open(Files::Saves("songroad.db"));
    StartGame();
    Calendar::Set(ordinaryDay);
    if (before) before();
    Wait(1);
}

void StartedGame::Kill() {
    const Files::Path saved = folder.path.string() + "-killed";
    std::filesystem::copy(folder.path, saved, std::filesystem::copy_options::recursive);
    Loop::Reset(); // also saves what a killed process would have lost, hence the copy
    Store::Open({}, false);
    // The old folder has to go first, because a folder can't be renamed onto one that has files in
    // it.
    std::filesystem::remove_all(folder.path);
    std::filesystem::rename(saved, folder.path);
    Store::Open(Files::Saves("songroad.db"));
}

void StartedGame::Step() {
    Loop::Step(1 / 60.0f, isVisible);
    // Without a window there is nothing to wait for, so tests run as fast as they can.
    if (!isVisible) return;
    Screen::Show();
    SDL_PumpEvents();
    std::this_thread::sleep_for(std::chrono::milliseconds(16));
}

void StartedGame::Wait(float seconds) {
    // Fractions of a frame are dropped: 0.02 seconds are 1.2 frames, so one step.
    for (int frame = 0; frame < int(seconds * 60); ++frame) Step();
}

void StartedGame::PressKey(int key) {
    for (auto kind : {InputEvent::KeyDown, InputEvent::KeyUp}) Input::Feed({.kind = kind, .key = key});
}

bool StartedGame::WasLogged(std::string_view words) {
    // Strikes off every complaint with these words, not just the first. The answer comes from
    // `log`, so asking twice gives the same result.
    std::erase_if(complaints, [&](const std::string& line) { return line.find(words) != line.npos; });
    return log.find(words) != log.npos;
}
