#pragma once
#include "data/TableParser.h"
#include "engine/base/Global.h"

#include <algorithm>
#include <memory>
#include <unordered_map>

/// A table of the game: its rows in the order of the text, found by their key. One that cannot be read is empty.
///
///     struct TipData {
///         int ID = 0;
///         std::string Tip;
///         FIELDS(ID, Tip)
///         int Key() const { return ID; }
///     };
///     struct TipTable final : DataTableBase<TipData, TipTable> {
///         std::string TableName() const override { return "tips"; }
///     };
template <class Row, class Table>
class DataTableBase {
public:
    /// The one table of this kind, read when it is first asked for.
    static Table& Instance();

    DataTableBase() = default;
    DataTableBase(const DataTableBase&) = delete;
    DataTableBase& operator=(const DataTableBase&) = delete;
    virtual ~DataTableBase() = default;

    virtual std::string TableName() const = 0;

    /// The row with that key (never 0), or none.
    Row* GetItem(int key) {
        auto found = index.find(key);
        return found == index.end() ? nullptr : &rows[found->second];
    }
    bool ContainsItem(int key) const { return index.contains(key); }
    std::vector<Row>& GetAllItem() { return rows; }
    int GetAllCount() const { return int(rows.size()); }

    /// The first row that fits, or none; and all of them.
    template <class Fits>
    Row* First(Fits fits) {
        auto found = std::ranges::find_if(rows, fits);
        return found == rows.end() ? nullptr : &*found;
    }
    template <class Fits>
    std::vector<Row*> All(Fits fits) {
        std::vector<Row*> found;
        for (auto& row : rows)
            if (fits(row)) found.push_back(&row);
        return found;
    }

    void Reload() { Reload(TableName()); }
    void Reload(std::string_view tableName);

protected:
    virtual void OnRowLoaded(Row&) {}
    virtual void OnLoaded() {}

private:
    std::vector<Row> rows;
    std::unordered_map<int, size_t> index;
    std::vector<std::vector<Row>> replaced; // screens may still show rows of before
};

// Below the class, so that a table which many files ask can be compiled once: extern template, as in SongTable.h.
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
    std::erase_if(rows, [](const Row& row) { return row.Key() < 0; }); // those are the player's own
    index.clear();
    for (size_t position = 0; position < rows.size(); ++position) {
        int key = rows[position].Key();
        if (key == 0) continue;
        index[key] = position;
        OnRowLoaded(rows[position]);
    }
    OnLoaded();
}
