#pragma once
#include <optional>
#include <span>
#include <string_view>

/// What the workshop's command line understands: words, some with a number behind them.
///
///     Cheats::Run("gem 500, songs");
namespace Cheats {

struct Command {
    std::string_view word;
    std::string_view sample; ///< a number that fits; empty: it wants none
    std::string_view info;
    void (*run)(double number);
};
std::span<const Command> All();

struct Order {
    const Command* command = nullptr;
    double number = 0;
};
/// Nothing for words that are no command, or lack their number.
std::optional<Order> Read(std::string_view words);

/// One after the other. With something among them that is no command, none of them.
bool Run(std::string_view line);

} // namespace Cheats
