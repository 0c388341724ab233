#pragma once
#include <array>
#include <compare>
#include <optional>
#include <string_view>

/// A version of the game: two to four numbers, separated by dots. A missing number is less than 0: 1.9 < 1.10 < 1.10.0.
struct Version {
    std::array<int, 4> numbers{-1, -1, -1, -1};

    static std::optional<Version> Read(std::string_view text);
    auto operator<=>(const Version&) const = default;
};
