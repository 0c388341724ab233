#pragma once
#include <charconv>
#include <concepts>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Numbers to and from text, for files and code. Players read `Format("{0:#,0}", n)`, or a NumberText that counts up.
///
///     if (auto price = Numbers::Read<float>(cell)) song.price = *price;
namespace Numbers {

/// The number inside, blanks and a sign allowed. Nothing for any other text, or where the number does not fit.
template <std::integral T>
std::optional<T> Read(std::string_view text);

/// Real numbers may have commas between thousands.
template <std::floating_point T>
std::optional<T> Read(std::string_view text);

std::string Text(std::integral auto value) { return std::to_string(value); }

/// At most 7 digits, which every computer reads back alike.
std::string Text(float value);
std::string Text(double value);

/// By a pattern: `0`, `00`, `0.0`, `0.00`, `#,0`, or several of these in one. Nothing for another pattern.
/// As the reader's language writes it.
std::optional<std::string> Text(double value, std::string_view pattern);

/// The signs that the reader's language has in numbers.
struct Signs {
    std::string thousands = ",", point = ".";
    std::vector<std::string> units{"K", "M", "B", "T", "Q"}; ///< behind short numbers, the smallest first
    int unitStep = 1000; ///< how many of one unit make the next, and the size of the first
};
const Signs& LocalSigns();
/// From now on they look like this one: "1,240.5" or "1.240,5".
void SetSignsFrom(std::string_view sample);
/// Sets the step between the units of short numbers, and their names: "1000 K M B" or "10000 万 億".
void ShortenWith(std::string_view stepAndUnits);

/// Shortens a large number for little room: 1.5K, 2M, 120万. Cuts off the rest, so it never says too much.
std::string Short(int64_t value);
/// What somebody has typed: also the short form of English, in any letter case.
std::optional<double> ReadShort(std::string_view text);

/// The text without blanks at its ends.
std::string_view Trim(std::string_view text);

/// What is left of a number's text without blanks and a plus; empty when nothing sound is.
std::string_view Digits(std::string_view text);
std::optional<double> ReadReal(std::string_view text);

template <std::integral T>
std::optional<T> Read(std::string_view text) {
    text = Digits(text);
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
