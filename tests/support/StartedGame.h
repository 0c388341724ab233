#pragma once
#include "core/Values.h"
#include "engine/Loop.h"
#include "support/OwnFolder.h"

#include <gmock/gmock.h>

/// The whole game without a screen, in an empty folder of its own, as a new player starts it.
class StartedGame : public testing::Test {
public:
    static inline bool watched = false; ///< in a window, as a player would see it

protected:
    StartedGame();
    ~StartedGame() override;

    /// Ends the game and starts it again; `before` finds the saved values and the calendar of the new one.
    void Start(const std::function<void()>& before = {});
    /// Ends the game like a killed process. After that, saved values read as they were in the file at that moment.
    void Kill();
    static void Step();
    static void Wait(float seconds);
    /// Whether a line of the log since the last start has this in it. A warning or an error that no test asks for so
    /// fails it.
    bool WasLogged(std::string_view words);

    OwnFolder folder;
    std::string log;
    bool isDamaged = false; ///< on purpose: it may complain as it likes

private:
    std::vector<std::string> complaints; ///< that nobody has asked for yet
};
