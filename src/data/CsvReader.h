#pragma once
#include "data/TableParser.h"

/// Reads grids other than the game's tables: colour schemes, and files from a spreadsheet.
namespace CsvReader {

using TableParser::Grid;

/// With `isSpreadsheet` (not used yet), reads what spreadsheets write: cells separated by commas, some of them quoted.
/// Otherwise, tabs and commas both separate cells, and empty cells are dropped.
Grid ReadGrid(std::string_view csvText, bool isSpreadsheet);
std::vector<std::string> SplitLine(std::string_view line, bool isSpreadsheet);

/// Not used yet. Returns the column `Note`, or the third one if there is none. Returns nullopt if a cell isn't a whole
/// number.
std::optional<std::vector<int>> NoteColumn(std::string_view csvText);

void LogGrid(const Grid& grid); ///< not used yet

} // namespace CsvReader
