#include "engine/device/Reminders.h"

#include <sys/wait.h>

#include <chrono>
#include <csignal>
#include <fcntl.h>
#include <spawn.h>
#include <thread>
#include <unistd.h>
#include <vector>

namespace {

/// Runs a system program and waits for it. After two seconds, the program is killed. No shell is involved, so any text
/// is safe.
void Run(std::vector<std::string> arguments) {
    using namespace std::chrono;
    std::vector<char*> list;
    for (auto& argument : arguments) list.push_back(argument.data());
    list.push_back(nullptr);

    posix_spawn_file_actions_t silence;
    posix_spawn_file_actions_init(&silence);
    for (int stream : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO})
        posix_spawn_file_actions_addopen(&silence, stream, "/dev/null", O_RDWR, 0);
    pid_t child = 0;
    const bool runs = posix_spawnp(&child, list[0], &silence, nullptr, list.data(), environ) == 0;
    posix_spawn_file_actions_destroy(&silence);
    if (!runs) return;

    const auto end = steady_clock::now() + seconds(2);
    while (waitpid(child, nullptr, WNOHANG) == 0) {
        if (steady_clock::now() > end) kill(child, SIGKILL);
        std::this_thread::sleep_for(milliseconds(1));
    }
}

/// Escapes `$`, because systemd would replace variables in the text.
std::string Escape(const std::string& text) {
    std::string plain;
    for (char letter : text) plain.append(letter == '$' ? 2 : 1, letter);
    return plain;
}

} // namespace

void Reminders::Schedule(const std::string& name, const Reminder& reminder) {
    // The notification stays on the screen as long as its service runs. Stopping the service with SIGINT removes it.
    Run({"systemd-run", "--user", "--quiet", "--collect", "--unit=" + name,
         "--on-calendar=" + Calendar::Text(reminder.at), "--property=KillSignal=SIGINT", "notify-send", "--wait",
         "--app-name=" + Escape(reminder.program), "--icon=" + Escape(reminder.icon.string()), "--",
         Escape(reminder.title), Escape(reminder.text)});
}

void Reminders::Cancel(const std::string& name) {
    Run({"systemctl", "--user", "--quiet", "stop", name + ".timer", name + ".service"});
}
