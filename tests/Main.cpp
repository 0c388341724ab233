#include "support/StartedGame.h"

#include <span>

int main(int count, char** words) {
    testing::InitGoogleTest(&count, words);
    StartedGame::watched = std::ranges::count(std::span(words, size_t(count)), std::string_view("--watch")) > 0;
    return RUN_ALL_TESTS();
}
