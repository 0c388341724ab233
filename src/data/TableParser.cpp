/*
 * Turns table texts into lines, cells and typed values, and chooses between the game's own text
 * and one from an update. ParseTable reads the own text first and then lays the newer one over it,
 * cell by cell. The newer text comes from the source that PreferTextsFrom stores, so that has to
 * be set before the tables are read. Split and Lines return views into the text they get, which
 * therefore has to outlive them.
 */
#include "data/TableParser.h"

#include "data/TableFault.h"
#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/store/Files.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <unordered_map>

namespace TableParser {
namespace {

// An empty function means that there are no updates. NewerText tests for this, because calling an
// empty `std::function` throws.
Global<Source> updates;

Files::Path OwnFile(std::string_view name) { return Files::Assets(fmt::format("tables/{}.txt", name)); }

Grid Cells(const std::vector<std::string_view>& lines) {
    Grid grid;
    for (size_t i = 1; i < lines.size(); ++i) {
        auto& row = grid.rows.emplace_back();
        for (auto cell : Split(lines[i], "\t", true)) row.push_back(Unescaped(cell));
    }
    return grid;
}

// Returns the width if the name is missing. At gives an empty text for that column, so CopyNewer
// then leaves the grid's cells as they are.
int ColumnOf(const Grid& grid, std::string_view name) {
    int column = 0;
    while (column < grid.Width() && grid.At(column, 0) != name) ++column;
    return column;
}

/// Copies newer cells into the grid and adds new rows. Finds rows by their first cell, columns by their name.
void CopyNewer(Grid& grid, const Grid& newer) {
    std::unordered_map<std::string, size_t> places;
    // `emplace` keeps the first entry, so if a key occurs twice, newer cells go to its first row.
    for (size_t row = 0; row < grid.rows.size(); ++row) places.emplace(grid.At(0, int(row)), row);
    std::vector<int> columns; // for each column of the grid, its index in the newer one
    for (const auto& name : grid.rows[0]) columns.push_back(ColumnOf(newer, name));
    for (int row = 1; row < newer.Height(); ++row) {
        // The size is the index that a new row is about to get: in a grid of 5 rows, an unknown
        // key is stored with 5, and then row 5 is added. A later row with the same key finds it
        // there.
        const auto [place, isNew] = places.try_emplace(std::string(newer.At(columns[0], row)), grid.rows.size());
        if (isNew) grid.rows.emplace_back();
        auto& cells = grid.rows[place->second];
        cells.resize(std::max(cells.size(), columns.size()));
        // An empty newer cell keeps the old value, so an update can change a cell but not clear
        // it.
        for (size_t i = 0; i < columns.size(); ++i)
            if (const auto cell = newer.At(columns[i], row); !cell.empty()) cells[i] = cell;
    }
}

} // namespace

void PreferTextsFrom(Source source) { *updates = std::move(source); }

std::optional<std::string> NewerText(std::string_view name) {
    auto newer = *updates ? (*updates)(name) : std::nullopt;
    const auto own = newer ? Files::Read(OwnFile(name)) : std::nullopt;
    const std::string fault = own ? TableFault(*newer, *own) : "";
    // Without an update, `fault` is empty too, and this returns the missing text.
    if (fault.empty()) return newer;
    Log::Error("Table {}: ignoring the newer one: {}", name, fault);
    return {};
}

std::optional<std::string> OwnText(std::string_view name) {
    auto text = Files::Read(OwnFile(name));
    if (!text) Log::Error("Table {}: missing", name);
    return text;
}

std::vector<std::string_view> Lines(std::string_view text, std::string_view name) {
    auto lines = Split(text, "\r\n", false);
    if (lines.size() >= 2) return lines; // a table may have no rows yet
    Log::Error("Table {}: no columns", name);
    return {};
}

int Grid::Width() const {
    size_t width = 0;
    for (auto& row : rows) width = std::max(width, row.size());
    return int(width);
}

std::string_view Grid::At(int column, int row) const {
    // Negative numbers have to be ruled out before the casts to `size_t`, which would turn them
    // into huge indices.
    if (column < 0 || row < 0 || row >= Height() || size_t(column) >= rows[size_t(row)].size()) return {};
    return rows[size_t(row)][size_t(column)];
}

std::optional<Grid> ParseTable(std::string_view name) {
    auto text = OwnText(name);
    auto lines = text ? Lines(*text, name) : std::vector<std::string_view>();
    if (lines.empty()) return {};
    Grid grid = Cells(lines);
    if (const auto newer = NewerText(name)) CopyNewer(grid, Cells(Lines(*newer, name)));
    return grid;
}

// Each character of `separators` separates on its own. `\r\n` thus leaves an empty part between
// its two characters, which `keepEmpty` = false drops.
std::vector<std::string_view> Split(std::string_view text, std::string_view separators, bool keepEmpty) {
    std::vector<std::string_view> parts;
    // With `<=`, a separator at the end still yields a last empty part: `a|` gives `a` and an
    // empty one. An empty text gives one empty part if `keepEmpty` is true.
    for (size_t start = 0; start <= text.size();) {
        size_t end = std::min(text.find_first_of(separators, start), text.size());
        if (keepEmpty || end > start) parts.push_back(text.substr(start, end - start));
        start = end + 1;
    }
    return parts;
}

std::string Unescaped(std::string_view cell) {
    std::string text(cell);
    for (size_t at = 0; (at = text.find("\\n", at)) != std::string::npos; ++at) text.replace(at, 2, "\n");
    return text;
}

bool Read(std::string_view cell, int& value) {
    // Tries whole numbers first, because a float can't hold every large int exactly.
    if (auto whole = Numbers::Read<int>(cell)) {
        value = *whole;
        return true;
    }
    auto real = Numbers::Read<float>(cell);
    // Converting a float outside the range of int is undefined, so this check comes before the
    // cast.
    if (!real || std::abs(*real) >= 2147483648.f) return false;
    value = int(*real);
    // 3.0 passes with a difference of 0. 3.5 leaves 0.5, far above the tolerance, and fails, but
    // `value` is already 3 by then.
    return std::abs(*real - float(value)) <= 1e-6f * std::abs(*real);
}

bool Read(std::string_view cell, float& value) {
    auto number = Numbers::Read<float>(cell);
    if (number) value = *number;
    return number.has_value();
}

bool Read(std::string_view cell, std::string& value) {
    value = Unescaped(cell);
    // Removes one outer pair of quotes. A cell of just two quotes is too short and stays as it is.
    if (value.size() >= 3 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
    return true;
}

void LogBadCell(std::string_view name, std::string_view text, std::string_view column, std::string_view cell) {
    const auto line = 1 + std::count(text.data(), cell.data(), '\n');
    Log::Error("Table {}, line {}: {} can't be \"{}\"", name, line, column, cell);
}

void LogUnknownColumns(std::string_view name, std::string_view text, std::span<const std::string_view> fields) {
    const auto lines = Split(text, "\r\n", false);
    if (lines.size() < 2) return;
    for (const auto column : Split(lines[1], "\t", false))
        if (!std::ranges::count(fields, column)) Log::Error("Table {}: unknown column \"{}\"", name, column);
}

} // namespace TableParser

namespace ListCell {

std::vector<int> Ints(std::string_view value) {
    std::vector<int> numbers;
    // Empty parts are kept so that later numbers keep their index: in `5||7`, 7 has index 2.
    for (auto part : TableParser::Split(value, "|", true)) numbers.push_back(Numbers::Read<int>(part).value_or(0));
    return numbers;
}

int NumberAt(std::string_view value, size_t i) {
    const auto numbers = Ints(value);
    return i < numbers.size() ? numbers[i] : std::numeric_limits<int>::max();
}

std::vector<std::string> Texts(std::string_view value) {
    auto parts = TableParser::Split(value, "|", true);
    return {parts.begin(), parts.end()};
}

} // namespace ListCell
