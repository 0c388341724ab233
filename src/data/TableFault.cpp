/*
 * Compares the header and key cells of two versions of a table and returns the first reason to
 * reject the newer one.
 */
#include "data/TableFault.h"

#include "data/TableParser.h"

#include <algorithm>

std::string TableFault(std::string_view newer, std::string_view own) {
    const auto lines = TableParser::Split(newer, "\r\n", false), ownLines = TableParser::Split(own, "\r\n", false);
    if (lines.size() < 3)
        return lines.size() == 2 && ownLines.size() == 2 ? "" : "it has no rows"; // the game's own may be empty, too
    if (ownLines.size() < 2) return "";
    const auto names = TableParser::Split(lines[1], "\t", false);
    const auto key = TableParser::Split(ownLines[1], "\t", false).front();
    // For a missing name, `find` returns the end, so the index equals `names.size()`.
    const auto column = size_t(std::ranges::find(names, key) - names.begin());
    if (column == names.size()) return fmt::format("it has no column \"{}\"", key);
    // A row counts if its key cell exists and is neither empty nor 0; one such row is enough.
    const bool hasKeys = std::any_of(lines.begin() + 2, lines.end(), [column](std::string_view line) {
        const auto cells = TableParser::Split(line, "\t", true);
        return column < cells.size() && !cells[column].empty() && cells[column] != "0";
    });
    return hasKeys ? "" : fmt::format("no row has a \"{}\"", key);
}
