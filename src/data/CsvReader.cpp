/*
 * Splits text into lines, lines into cells, and then resolves escapes in each cell. The flag
 * `isSpreadsheet` picks the way to split a line: a scanner that understands quotes, or a plain
 * split at tabs and commas.
 */
#include "data/CsvReader.h"

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"

namespace CsvReader {
namespace {

std::vector<std::string> QuotedCells(std::string_view line) {
    // Starting with one cell means that "a,," gives three cells and an empty line gives one.
    std::vector<std::string> cells(1);
    bool isQuoted = false;
    for (size_t i = 0; i < line.size(); ++i) {
        // Must come before the single-quote case, or the pair would close and reopen the quotes:
        // "a""b" gives a"b.
        if (line[i] == '"' && isQuoted && line.substr(i + 1).starts_with('"')) {
            cells.back() += line[i++]; // two quotes in a row mean one
        } else if (line[i] == '"') {
            isQuoted = !isQuoted;
        } else if (line[i] == ',' && !isQuoted) {
            cells.emplace_back();
        } else {
            cells.back() += line[i];
        }
    }
    return cells;
}

} // namespace

std::vector<std::string> SplitLine(std::string_view line, bool isSpreadsheet) {
    if (isSpreadsheet) return QuotedCells(line);
    auto cells = TableParser::Split(line, "\t,", false);
    return {cells.begin(), cells.end()};
}

Grid ReadGrid(std::string_view csvText, bool isSpreadsheet) {
    Grid grid;
    for (auto line : TableParser::Split(csvText, "\n", true)) {
        if (line.ends_with('\r')) line.remove_suffix(1);
        auto& row = grid.rows.emplace_back(SplitLine(line, isSpreadsheet));
        // Unescaping waits until the line is split, so the characters it produces can't be taken
        // for separators.
        for (auto& cell : row) cell = TableParser::Unescaped(cell);
    }
    return grid;
}

std::optional<std::vector<int>> NoteColumn(std::string_view csvText) {
    Grid grid = ReadGrid(csvText, false);
    int column = 2;
    for (int i = 0; i < grid.Width(); ++i)
        if (Numbers::Trim(grid.At(i, 0)) == "Note") column = i;
    std::vector<int> values(size_t(grid.Height()) - 1);
    for (int row = 1; row < grid.Height(); ++row) {
        auto cell = grid.At(column, row);
        // An empty cell keeps the 0 from the vector's construction and isn't a failure.
        if (cell.empty()) continue;
        auto number = Numbers::Read<int>(cell);
        if (!number) return {};
        values[size_t(row) - 1] = *number;
    }
    return values;
}

void LogGrid(const Grid& grid) {
    std::string text;
    for (auto& row : grid.rows) {
        for (auto& cell : row) text += cell + " | ";
        text += '\n';
    }
    Log::Info("Grid:\n{}", text);
}

} // namespace CsvReader
