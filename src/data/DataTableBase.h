#pragma once
#include "engine/base/Fields.h"

#include <algorithm>
#include <string>
#include <unordered_map>
#include <vector>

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
