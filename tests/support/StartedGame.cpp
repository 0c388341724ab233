#include "support/StartedGame.h"

#include "app/StartGame.h"
#include "engine/base/Log.h"

StartedGame::StartedGame() {
    Log::Listen([this](Log::Level, std::string_view line) { log += std::string(line) + "\n"; });
    Loop::Reset();
}

StartedGame::~StartedGame() {
    Loop::Reset();
    Log::Listen({});
}

void StartedGame::Start(const std::function<void()>& before) {
    Store::Flush();
    Loop::Reset();
    log.clear();
    StartGame();
    if (before) before();
    Wait(1);
}

void StartedGame::Wait(float seconds) {
    for (int frame = 0; frame < int(seconds * 60); ++frame) Loop::Step(1 / 60.0f);
}

bool StartedGame::WasLogged(std::string_view words) const { return log.find(words) != log.npos; }
