#pragma once
#include <optional>
#include <span>
#include <string_view>

/// The workshop's commands. Some take a number.
///
///     Cheats::Run("gem 500, songs");
namespace Cheats {

struct Command {
    std::string_view word;
    std::string_view example; ///< a number to try, or empty if the command takes none
    std::string_view info;
    void (*run)(double number);
};
std::span<const Command> All();

struct Call {
    const Command* command = nullptr;
    double number = 0;
};
/// Returns nullopt if the words aren't a command, or if the command's number is missing.
std::optional<Call> Read(std::string_view words);

/// True if the line consists of commands separated by commas.
bool IsValid(std::string_view line);

/// Runs commands separated by commas. If one of them is wrong, it runs none and returns false.
bool Run(std::string_view line);

} // namespace Cheats
