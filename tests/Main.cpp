#include "engine/base/Random.h"
#include "support/StartedGame.h"

#include <SDL_hints.h>
#include <filesystem>
#include <span>

// The sanitizers' options are set here, so that they apply however the tests are started. Calls of strcmp aren't
// checked: every dynamic_cast makes one, and the checks would take a fifth of the tests' time and find nothing. Short
// stack traces save time, too.
extern "C" const char* __asan_default_options() {
    return "detect_stack_use_after_return=1:strict_string_checks=1:intercept_strcmp=0:"
           "quarantine_size_mb=16:malloc_context_size=12";
}
extern "C" const char* __lsan_default_options() { return "suppressions=../../tests/leaks.txt:print_suppressions=0"; }
extern "C" const char* __ubsan_default_options() { return "print_stacktrace=1"; }

namespace {

/// Every test draws the same random numbers each time. --gtest_random_seed=7 tries others.
struct RandomNumbers : testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { Random::Seed(uint64_t(GTEST_FLAG_GET(random_seed))); }
};

} // namespace

int main(int count, char** words) {
    // the tests read files of the project, whichever folder they are started from
    std::filesystem::current_path(std::filesystem::canonical("/proc/self/exe").parent_path() / "../..");
    testing::InitGoogleTest(&count, words);
    testing::UnitTest::GetInstance()->listeners().Append(new RandomNumbers);
    StartedGame::isVisible = std::ranges::count(std::span(words, size_t(count)), std::string_view("--watch")) > 0;
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"); // a test that hangs can still be stopped with Ctrl+C
    const int result = RUN_ALL_TESTS();
    if (testing::UnitTest::GetInstance()->test_to_run_count() > 0) return result;
    fmt::print(stderr, "No test matches that name.\n");
    return 1;
}
