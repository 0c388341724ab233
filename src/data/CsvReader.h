#pragma once
#include "data/TableParser.h"

/// Grids of texts that are no table: colour schemes, or what a spreadsheet has written.
namespace CsvReader {

using TableParser::Grid;

/// A spreadsheet's text has commas and may have quoted cells; otherwise tabs and commas separate, and empty cells are
/// dropped.
Grid SplitCsvGrid(std::string_view csvText, bool useCommas);
std::vector<std::string> SplitCsvLine(std::string_view line, bool useCommas);

/// The whole numbers below the header `Note`, or in the third column; nothing when one of them is none.
std::optional<std::vector<int>> NoteConfig(std::string_view csvText);

void DebugOutputGrid(const Grid& grid);

} // namespace CsvReader
