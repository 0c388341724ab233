#pragma once
#include "engine/base/Fields.h"
#include "engine/base/Names.h"
#include "engine/base/Numbers.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Reads the game's tables: a line that says what it is, one with the names of the columns, then one row a line. Cells
/// are parted by tabs; an empty one keeps the value that the row type gives it.
///
///     auto notes = TableParser::ParseValue<ChartNote>(text, "harbour-of-lamps");
namespace TableParser {

/// The rows of a table by its name, or of a text that the caller has. A row with a cell that does not fit its column is
/// left out, and named in the log. Nothing where no rows are left.
template <Fields::Named Row>
std::optional<std::vector<Row>> Parse(std::string_view name);
template <Fields::Named Row>
std::optional<std::vector<Row>> ParseValue(std::string_view text, std::string_view name);

/// All cells as texts, line by line from the names on. Cells beyond the end of a line are empty.
struct Grid {
    std::vector<std::vector<std::string>> rows;

    int Width() const;
    int Height() const { return int(rows.size()); }
    std::string_view At(int column, int row) const;
};
std::optional<Grid> ParseTable(std::string_view name);

/// Looked at before the game's own tables: gives the newer text of a table that an update has brought.
using Source = std::function<std::optional<std::string>(std::string_view name)>;
void ReadFirst(Source source);

std::vector<std::string_view> Split(std::string_view text, std::string_view separators, bool keepEmpty);
std::string Unescaped(std::string_view cell); ///< `\n` begins a new line

/// How a cell becomes a member; false when it does not fit.
bool Read(std::string_view cell, int& value); ///< 3.0 is a whole number too
bool Read(std::string_view cell, float& value);
bool Read(std::string_view cell, std::string& value);

template <class Enum>
    requires std::is_enum_v<Enum>
bool Read(std::string_view cell, Enum& value) {
    auto number = Numbers::Read<int>(cell);
    auto found = number ? static_cast<Enum>(*number) : Names::Find<Enum>(cell);
    if (found) value = *found;
    return found.has_value();
}

/// The lines of a text, none when it has no rows.
std::vector<std::string_view> Lines(std::string_view text, std::string_view name);
std::optional<std::string> NewerText(std::string_view name);
std::optional<std::string> OwnText(std::string_view name);
void Complain(std::string_view name, size_t line, std::string_view column, std::string_view cell);

template <Fields::Named Row>
std::optional<std::vector<Row>> ParseValue(std::string_view text, std::string_view name) {
    auto lines = Lines(text, name);
    if (lines.empty()) return {};

    auto names = Split(lines[1], "\t", false);
    std::vector<std::vector<size_t>> columns; // of each field
    Row().EachField([&](std::string_view field, auto&) {
        auto& own = columns.emplace_back();
        for (size_t column = 0; column < names.size(); ++column)
            if (names[column] == field) own.push_back(column);
    });

    std::vector<Row> rows;
    rows.reserve(lines.size() - 2);
    for (size_t i = 2; i < lines.size(); ++i) {
        auto cells = Split(lines[i], "\t", true);
        Row row;
        bool sound = true;
        auto own = columns.begin();
        row.EachField([&](std::string_view field, auto& value) {
            for (size_t column : *own++) {
                if (!sound || column >= cells.size() || cells[column].empty()) continue;
                sound = Read(cells[column], value);
                if (!sound) Complain(name, i + 1, field, cells[column]);
            }
        });
        if (sound) rows.push_back(std::move(row));
    }
    if (rows.empty()) return {};
    return rows;
}

template <Fields::Named Row>
std::optional<std::vector<Row>> Parse(std::string_view name) {
    if (auto newer = NewerText(name))
        if (auto rows = ParseValue<Row>(*newer, name)) return rows;
    auto text = OwnText(name);
    return text ? ParseValue<Row>(*text, name) : std::nullopt;
}

} // namespace TableParser

/// Cells that hold a list, its parts separated by `|`.
namespace ArrayFieldParser {

std::vector<int> IntArray(std::string_view value); ///< 0 for what is no number
/// What a thing costs that has no such price is more than anybody has.
int Price(std::string_view value, size_t i);
std::vector<std::string> StringArray(std::string_view value);

} // namespace ArrayFieldParser
