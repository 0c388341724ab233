#pragma once
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// Reads the game's tables. The first line describes the table, the second names its columns, and each further line is
/// a row. Cells are separated by tabs. An empty cell means the default of the row's type (ReadTable.h).
namespace TableParser {

/// All cells as texts. Row 0 holds the names of the columns. Cells after the end of a line are empty.
struct Grid {
    std::vector<std::vector<std::string>> rows;

    int Width() const;
    int Height() const { return int(rows.size()); }
    std::string_view At(int column, int row) const;
};
std::optional<Grid> ParseTable(std::string_view name);

/// Returns the newer text of a table if an update has one.
using Source = std::function<std::optional<std::string>(std::string_view name)>;
void PreferTextsFrom(Source source);

std::vector<std::string_view> Split(std::string_view text, std::string_view separators, bool keepEmpty);
std::string Unescaped(std::string_view cell); ///< turns `\n` into a line break

/// Converts a cell to the type of its member. Returns false if it doesn't fit.
bool Read(std::string_view cell, int& value); ///< also accepts 3.0
bool Read(std::string_view cell, float& value);
bool Read(std::string_view cell, std::string& value);

/// Returns the lines of a table. If it has no columns, logs an error and returns an empty list.
std::vector<std::string_view> Lines(std::string_view text, std::string_view name);
std::optional<std::string> NewerText(std::string_view name); ///< from an update, unless it has a fault
std::optional<std::string> OwnText(std::string_view name);   ///< from the game's own files
/// `cell` has to be a part of `text`, because the log says in which line it is.
void LogBadCell(std::string_view name, std::string_view text, std::string_view column, std::string_view cell);
/// Logs columns that aren't among `fields`, most likely because of a typo.
void LogUnknownColumns(std::string_view name, std::string_view text, std::span<const std::string_view> fields);

} // namespace TableParser

/// Reads cells that hold a list, separated by `|`.
namespace ListCell {

std::vector<int> Ints(std::string_view value); ///< a part that isn't a number becomes 0
/// Returns the number with this index. If it is missing, returns one that no player can reach.
int NumberAt(std::string_view value, size_t i);
std::vector<std::string> Texts(std::string_view value);

} // namespace ListCell
