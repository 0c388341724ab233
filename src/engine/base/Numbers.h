#pragma once
#include <charconv>
#include <concepts>
#include <limits>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Converts between numbers and text. To show whole numbers to players, use `Format("{0:#,0}", n)`, or a NumberText if
/// the number keeps changing.
///
///     if (auto price = Numbers::Read<float>(cell)) song.price = *price;
namespace Numbers {

/// Reads a whole number. Spaces around it and a sign are allowed. Returns nullopt for other text, or if the number
/// doesn't fit.
template <std::integral T>
std::optional<T> Read(std::string_view text);

/// Reads a real number, which may have commas between thousands.
template <std::floating_point T>
std::optional<T> Read(std::string_view text);

std::string Text(std::integral auto value) { return std::to_string(value); }

/// Write at most 7 significant digits.
std::string Text(float value);
std::string Text(double value);

/// Formats a number for players, with a pattern: `0`, `00`, `0.0`, `0.00`, `0.##` (leaves out zeros at the end), `#,0`
/// or a combination. Returns nullopt for other patterns.
std::optional<std::string> Text(double value, std::string_view pattern);

/// How numbers for players are written. This depends on the language.
struct Style {
    std::string thousands = ",", point = ".";                ///< separators
    std::vector<std::string> units{"K", "M", "B", "T", "Q"}; ///< units for short numbers, smallest first
    int unitStep = 1000; ///< each unit is this many times as large as the one before
};
const Style& LocalStyle();
/// Takes the separators from a sample such as "1,240.5" or "1.240,5".
void SetSeparatorsFrom(std::string_view sample);
/// Takes `unitStep` and `units` from a text such as "1000 K M B" or "10000 万 億".
void SetUnitsFrom(std::string_view stepAndUnits);

/// Shortens large numbers: 1.5K, 2M, 120万. It rounds down, so it never shows more than there is.
std::string Short(int64_t value);
/// Reads a number that somebody typed, such as "1500", "1.5K" or "1.5k".
std::optional<double> ReadShort(std::string_view text);

/// Removes the spaces at both ends.
std::string_view Trim(std::string_view text);

/// Removes the spaces around a number and the plus sign before it. Returns an empty text for "+-5", which isn't a
/// number.
std::string_view TrimNumber(std::string_view text);
std::optional<double> ReadReal(std::string_view text);

template <std::integral T>
std::optional<T> Read(std::string_view text) {
    text = TrimNumber(text);
    T value{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (text.empty() || error != std::errc{} || end != text.data() + text.size()) return {};
    return value;
}

template <std::floating_point T>
std::optional<T> Read(std::string_view text) {
    auto value = ReadReal(text);
    if (!value || *value > std::numeric_limits<T>::max() || *value < std::numeric_limits<T>::lowest()) return {};
    return T(*value);
}

} // namespace Numbers
