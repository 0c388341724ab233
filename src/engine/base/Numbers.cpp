/*
 * Reads numbers that people or files supply, and writes them in the player's style. The separators
 * and units live in one shared style, which the two setters fill from samples and which a reset
 * restores. Writing with a pattern and `Short` use that style, while reading always expects a
 * comma for thousands and a point for decimals. Input that doesn't fit gives an empty result or
 * leaves the style as it was.
 */
#include "engine/base/Numbers.h"

#include "engine/base/Global.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <ranges>

namespace Numbers {
namespace {

constexpr std::string_view typedUnits = "KMBTQ";
Global<Style> style;

} // namespace

std::string_view Trim(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n\v\f";
    size_t first = text.find_first_not_of(blanks);
    if (first == text.npos) return {};
    return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

std::string_view TrimNumber(std::string_view text) {
    text = Trim(text);
    // `std::from_chars` doesn't accept a plus sign, so it is removed here. "+-5" becomes empty, or
    // else it would pass as -5.
    if (!text.starts_with('+')) return text;
    text.remove_prefix(1);
    return text.starts_with('-') ? std::string_view() : text;
}

std::optional<double> ReadReal(std::string_view text) {
    std::string digits(TrimNumber(text));
    size_t point = std::min(digits.find('.'), digits.size());
    size_t first = digits.find_first_of("0123456789");
    // Removes commas only between the first digit and the point: "1,234.5" becomes "1234.5". A
    // comma elsewhere stays and makes the text invalid.
    if (first < point)
        digits.erase(std::remove(digits.begin() + first, digits.begin() + point, ','), digits.begin() + point);

    double value = 0;
    auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value);
    // The whole text must be used up, so "12abc" is refused.
    if (digits.empty() || error != std::errc{} || end != digits.data() + digits.size() || !std::isfinite(value))
        return {};
    return value;
}

const Style& LocalStyle() { return *style; }

// The sample is 1240.5 as written in the player's language. "1.240,5" gives "." for thousands and
// "," for the point, and "1240,5" gives no thousands separator.
void SetSeparatorsFrom(std::string_view sample) {
    const size_t hundreds = sample.find("240");
    if (!sample.starts_with('1') || !sample.ends_with('5') || hundreds == sample.npos) return;
    style->thousands = sample.substr(1, hundreds - 1);
    style->point = sample.substr(hundreds + 3, sample.size() - hundreds - 4);
}

// Expects a text such as "1000 K M B": the step between units, then the units from small to large.
void SetUnitsFrom(std::string_view stepAndUnits) {
    std::vector<std::string> units;
    for (const auto part : std::views::split(stepAndUnits, ' ')) units.emplace_back(part.begin(), part.end());
    const auto step = units.size() > 1 ? Read<int>(units.front()) : std::nullopt;
    // An unreadable step is empty, which differs from both numbers, so it is refused too.
    if (step != 1000 && step != 10'000) return;
    units.erase(units.begin());
    style->units = std::move(units);
    style->unitStep = *step;
}

// Negative zero equals 0, so it is written without a minus sign.
std::string Text(double value) { return fmt::format("{:.7g}", value == 0 ? 0 : value); }

std::string Text(float value) { return Text(double(value)); }

// Each 0 before the point demands a digit, and a comma there asks for grouping. After the point, 0
// is a fixed decimal and # an optional one. With English separators, 1234.5 in "#,##0.00" becomes
// "1,234.50".
std::optional<std::string> Text(double value, std::string_view pattern) {
    size_t point = std::min(pattern.find('.'), pattern.size());
    std::string_view whole = pattern.substr(0, point);
    std::string_view decimals = pattern.substr(std::min(point + 1, pattern.size()));
    if (whole.empty() || whole.find_first_not_of("#,0") != whole.npos) return {};
    if (decimals.find_first_not_of("0#") != decimals.npos || decimals.size() > 9 || !std::isfinite(value)) return {};

    // Players expect 2.5 to be rounded to 3, so halves are rounded away from zero.
    double unit = std::pow(10.0, double(decimals.size()));
    double rounded = std::round(std::abs(value) * unit) / unit;
    std::string text = fmt::format("{:.{}f}", rounded, decimals.size());
    // Drops at most as many zeros as there are #: in "0.0#", 2.5 stays "2.5" and 2 stays "2.0".
    for (auto optional = std::ranges::count(decimals, '#'); optional > 0 && text.back() == '0'; --optional)
        text.pop_back();
    if (text.back() == '.') text.pop_back();

    size_t digits = text.find('.') == text.npos ? text.size() : text.find('.');
    size_t wanted = size_t(std::count(whole.begin(), whole.end(), '0'));
    if (digits < wanted) {
        text.insert(0, wanted - digits, '0');
        digits = wanted;
    }
    // The point is replaced first, while `digits` still gives its position. The separators then go
    // in from right to left, so the places further left stay correct.
    if (digits < text.size()) text.replace(digits, 1, style->point);
    if (whole.find(',') != whole.npos)
        for (size_t place = digits; place > 3; place -= 3) text.insert(place - 3, style->thousands);
    // A value that was rounded to zero gets no minus sign: -0.001 in "0.00" is "0.00".
    if (value < 0 && rounded > 0) text.insert(0, "-");
    return text;
}

std::string Short(int64_t value) {
    const auto& [thousands, point, units, step] = *style;
    if (value < step) return Text(value);
    // Counts in tenths of a unit, so that integers are enough for one decimal. With a step of
    // 1000, 1,250,000 gives 12500 tenths of the first unit, then 12 of the second, written as 1.2.
    // The rest is cut off, not rounded, so 999,999 stays 999.9 of the first unit.
    int64_t tenths = value / (step / 10);
    size_t unit = 0;
    // Stops at the last unit, whose number may then grow beyond the step.
    for (; tenths >= 10 * step && unit + 1 < units.size(); ++unit) tenths /= step;
    const auto tenth = tenths % 10 > 0 ? fmt::format("{}{}", point, tenths % 10) : "";
    return fmt::format("{}{}{}", tenths / 10, tenth, units[unit]);
}

std::optional<double> ReadShort(std::string_view text) {
    text = Trim(text);
    double unit = 1;
    const char last = text.empty() ? ' ' : char(text.back() & ~0x20); // converts to upper case
    if (const size_t place = typedUnits.find(last); place != typedUnits.npos) {
        // "1.5m" has its letter at place 1, so the unit is 1000 squared and the result 1,500,000.
        // These letters work whatever units the style has.
        unit = std::pow(1000.0, double(place + 1));
        text.remove_suffix(1);
    }
    const auto number = Read<double>(text);
    constexpr double maxCount = std::numeric_limits<int>::max(); // the game's counters can't hold more
    return number && std::abs(*number * unit) <= maxCount ? std::optional(*number * unit) : std::nullopt;
}

} // namespace Numbers
