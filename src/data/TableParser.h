#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Reads the game's tables: a line that says what it is, one with the names of the columns, then one row a line. Cells
/// are parted by tabs; an empty one keeps the value that the row type gives it (ReadTable.h).
namespace TableParser {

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

/// The lines of a text, none when it has no rows.
std::vector<std::string_view> Lines(std::string_view text, std::string_view name);
std::optional<std::string> NewerText(std::string_view name);
std::optional<std::string> OwnText(std::string_view name);
void Complain(std::string_view name, size_t line, std::string_view column, std::string_view cell);

} // namespace TableParser

/// Cells that hold a list, its parts separated by `|`.
namespace ArrayFieldParser {

std::vector<int> IntArray(std::string_view value); ///< 0 for what is no number
/// What a thing costs that has no such price is more than anybody has.
int Price(std::string_view value, size_t i);
std::vector<std::string> StringArray(std::string_view value);

} // namespace ArrayFieldParser
