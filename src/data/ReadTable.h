#pragma once
#include "data/DataTableBase.h"
#include "data/TableParser.h"
#include "engine/base/Global.h"
#include "engine/base/Names.h"
#include "engine/base/Numbers.h"

#include <memory>

/// Reads the rows of tables. Each table needs this line in one source file:
///
///     template class DataTableBase<TipData, TipTable>;
namespace TableParser {

template <class Enum>
    requires std::is_enum_v<Enum>
bool Read(std::string_view cell, Enum& value) {
    auto number = Numbers::Read<int>(cell);
    auto found = number ? static_cast<Enum>(*number) : Names::Find<Enum>(cell);
    if (found) value = *found;
    return found.has_value();
}

/// Returns the rows of a text. Leaves out rows with a cell that doesn't fit its column, and logs them. Returns nullopt
/// if no rows are left.
///
///     auto notes = TableParser::ParseRows<ChartNote>(text, "harbour-of-lamps");
template <Fields::Named Row>
std::optional<std::vector<Row>> ParseRows(std::string_view text, std::string_view name) {
    auto lines = Lines(text, name);
    if (lines.empty()) return {};

    auto names = Split(lines[1], "\t", false);
    std::vector<std::vector<size_t>> columnsOfFields; // for each field, the indices of its columns
    Row().EachField([&](std::string_view field, auto&) {
        auto& columns = columnsOfFields.emplace_back();
        for (size_t column = 0; column < names.size(); ++column)
            if (names[column] == field) columns.push_back(column);
    });

    std::vector<Row> rows;
    rows.reserve(lines.size() - 2);
    for (size_t i = 2; i < lines.size(); ++i) {
        auto cells = Split(lines[i], "\t", true);
        Row row;
        bool isValid = true;
        auto nextColumns = columnsOfFields.begin();
        row.EachField([&](std::string_view field, auto& value) {
            for (size_t column : *nextColumns++) {
                if (!isValid || column >= cells.size() || cells[column].empty()) continue;
                isValid = Read(cells[column], value);
                if (!isValid) LogBadCell(name, text, field, cells[column]);
            }
        });
        if (isValid) rows.push_back(std::move(row));
    }
    if (rows.empty()) return {};
    return rows;
}

/// Returns the rows of a table, from an update if there is one.
template <Fields::Named Row>
std::optional<std::vector<Row>> Parse(std::string_view name) {
    if (auto newer = NewerText(name))
        if (auto rows = ParseRows<Row>(*newer, name)) return rows;
    auto text = OwnText(name);
    if (!text) return {};
    std::vector<std::string_view> fields;
    Row().EachField([&](std::string_view field, auto&) { fields.push_back(field); });
    LogUnknownColumns(name, *text, fields);
    return ParseRows<Row>(*text, name);
}

} // namespace TableParser

template <class Row, class Table>
Table& DataTableBase<Row, Table>::Instance() {
    static Global<std::unique_ptr<Table>> table;
    if (!*table) {
        *table = std::make_unique<Table>();
        (*table)->Reload();
    }
    return **table;
}

template <class Row, class Table>
void DataTableBase<Row, Table>::Reload(std::string_view tableName) {
    replaced.push_back(std::exchange(rows, TableParser::Parse<Row>(tableName).value_or(std::vector<Row>())));
    std::erase_if(rows, [](const Row& row) { return row.Key() < 0; }); // keys below 0 are for the player's own songs
    index.clear();
    for (size_t position = 0; position < rows.size(); ++position) {
        int key = rows[position].Key();
        if (key == 0) continue;
        index[key] = position;
        OnRowLoaded(rows[position]);
    }
    OnLoaded();
}
