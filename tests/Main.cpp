#include "support/StartedGame.h"

#include <SDL_hints.h>
#include <span>

int main(int count, char** words) {
    testing::InitGoogleTest(&count, words);
    StartedGame::watched = std::ranges::count(std::span(words, size_t(count)), std::string_view("--watch")) > 0;
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"); // who asks a test that hangs to end is heard
    return RUN_ALL_TESTS();
}
