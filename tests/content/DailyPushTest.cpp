/*
 * Checks when the two daily reminders are due and how the game passes them to the desktop. The
 * first test asks Refresh directly for chosen moments. The second pauses and resumes a running
 * game and reads the arguments that it gives to systemd-run and systemctl. Desktop puts scripts in
 * their place, so no real timers are set.
 */
#include "content/DailyPush.h"

#include "core/Switches.h"
#include "engine/Loop.h"
#include "engine/object/Hooks.h"
#include "engine/store/Store.h"
#include "support/StartedGame.h"
#include "support/Variable.h"

#include <filesystem>

namespace {

/// Stands in for the programs that set reminders, and records their arguments.
class Desktop {
public:
    explicit Desktop(const Files::Path& place) : folder(place) {
        for (const char* name : {"systemd-run", "systemctl"}) {
            const auto program = folder / name;
            // printf repeats its format for each argument, so the arguments a and b are recorded
            // as <a><b>. Appending keeps the calls in order until they are read.
            Files::Write(program, fmt::format("#!/bin/sh\nprintf '<%s>' \"$@\" >>'{}'\n", heard.string()));
            std::filesystem::permissions(program, std::filesystem::perms::owner_all);
        }
    }

    /// Returns the arguments recorded since the last call.
    std::string NewArguments() {
        // The file doesn't exist if no program has run since the last call, which gives an empty
        // text.
        const auto text = Files::Read(heard).value_or("");
        Files::Remove(heard);
        return text;
    }

private:
    // The folder must come before heard, which is built from it, and both are needed when the
    // constructor writes the scripts.
    const Files::Path folder, heard = folder / "heard";
    // The folder stands first in PATH, so its scripts are found before the real programs.
    const Variable path{"PATH", folder.string() + ":" + std::getenv("PATH")};
};

TEST_F(StartedGame, RemindersComeAtNoonAndInTheEvening) {
    const auto at = [](int day, int hour, int minute = 0) { return Calendar::At(2026, 5, day, hour, minute); };
    // A reminder whose time has come moves to the next day: at 11:59 noon is still today, at
    // exactly 12:00 it is tomorrow, and at 19:30 both are tomorrow.
    const struct {
        Calendar::Moment now, noon, evening;
    } cases[] = {{at(1, 11, 59), at(1, 12), at(1, 19)},
                 {at(1, 12), at(2, 12), at(1, 19)},
                 {at(1, 19, 30), at(2, 12), at(2, 19)}};
    for (auto& one : cases) {
        Start();
        const auto waiting = DailyPush::Refresh(one.now);
        EXPECT_EQ(one.noon, waiting[0].at);
        EXPECT_EQ(one.evening, waiting[1].at);
        EXPECT_NE(waiting[0].title, waiting[1].title);
        EXPECT_EQ(waiting[0].title, DailyPush::Refresh(one.now)[0].title)
            << "the reminder keeps its text until it appears";
        EXPECT_NE(waiting[0].title, DailyPush::Refresh(one.noon)[0].title) << "the next reminder has another text";
        // The calls above may have stored a reminder for a later day. It must not outlast a clock
        // that now shows an earlier one.
        EXPECT_EQ(at(1, 12), DailyPush::Refresh(at(1, 9))[0].at) << "the clock has been set back";
    }
}

TEST_F(StartedGame, RemindersOnlyComeWhilePlayersAreAway) {
    using testing::HasSubstr;
    Desktop desktop(folder.path / "programs");
    const auto start = [this](bool on) {
        Start([on] {
            // At 15:00 noon has passed and the evening hasn't, so the two timers expected below
            // fall on different days.
            Calendar::Set(Calendar::At(2026, 5, 1, 15));
            Switches::Now().DailyPush = on;
        });
    };
    const auto isSet = testing::AllOf(HasSubstr("<--unit=songroad-noon><--on-calendar=2026-05-02 12:00:00>"),
                                      HasSubstr("<--unit=songroad-evening><--on-calendar=2026-05-01 19:00:00>"));
    const auto isCancelled = testing::AllOf(HasSubstr("<songroad-noon.timer><songroad-noon.service>"),
                                            HasSubstr("<songroad-evening.timer><songroad-evening.service>"));
    start(false);
    Hooks::Pause(true);
    Hooks::Pause(false);
    EXPECT_EQ("", desktop.NewArguments()) << "reminders are switched off";

    start(true);
    Hooks::Pause(true);
    EXPECT_THAT(desktop.NewArguments(), isSet);
    Hooks::Pause(false);
    EXPECT_THAT(desktop.NewArguments(), isCancelled);

    start(false);
    EXPECT_THAT(desktop.NewArguments(), testing::AllOf(isSet, isCancelled))
        << "closing the last game set the reminders, and this start removed them";
}

} // namespace
