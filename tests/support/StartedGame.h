#pragma once
#include "core/Values.h"
#include "engine/Loop.h"
#include "engine/time/Calendar.h"
#include "support/OwnFolder.h"

#include <gmock/gmock.h>

/// Runs the whole game without a screen, for a new player with an empty folder.
class StartedGame : public testing::Test {
public:
    static inline bool isVisible = false; ///< shows the game in a window, at normal speed
    static inline const auto ordinaryDay = Calendar::At(2026, 6, 1, 12); ///< outside the festivals

protected:
    StartedGame();
    ~StartedGame() override;

    /// Ends the game and starts it again on an ordinary day. `before` runs before the first frame, and can change saved
    /// values and the date.
    void Start(const std::function<void()>& before = {});
    /// Ends the game as if its process had been killed. Only what it has already saved is left.
    void Kill();
    static void Step();
    static void Wait(float seconds);
    /// Presses a key and releases it again.
    static void PressKey(int key);
    /// Returns true if a line logged since the last start contains these words. A warning or error that a test
    /// doesn't check with this function makes the test fail.
    bool WasLogged(std::string_view words);

    OwnFolder folder;
    std::string log;
    bool ignoresWarnings = false; ///< for tests that cause warnings and errors on purpose

private:
    std::vector<std::string> complaints; ///< warnings and errors that the test hasn't checked yet
};
