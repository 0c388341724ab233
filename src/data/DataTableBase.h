#pragma once
#include "engine/base/Fields.h"

#include <algorithm>
#include <string>
#include <unordered_map>
#include <vector>

/// A table of the game. Its rows keep the order of the file and are found by their key. A table that can't be read is
/// empty.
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
    /// Returns the table. The first call reads it.
    static Table& Instance();

    DataTableBase() = default;
    DataTableBase(const DataTableBase&) = delete;
    DataTableBase& operator=(const DataTableBase&) = delete;
    virtual ~DataTableBase() = default;

    virtual std::string TableName() const = 0;

    /// Returns the row with this key, or nullptr. Rows with the key 0 can't be found.
    Row* Find(int key) {
        auto found = index.find(key);
        return found == index.end() ? nullptr : &rows[found->second];
    }
    bool Contains(int key) const { return index.contains(key); }
    std::vector<Row>& Rows() { return rows; }
    int Count() const { return int(rows.size()); }

    /// Returns the first row for which `fits` is true, or nullptr.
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
    virtual void OnRowLoaded(Row&) {} ///< runs for each row, unless its key is 0
    virtual void OnLoaded() {}

private:
    std::vector<Row> rows;
    std::unordered_map<int, size_t> index;
    std::vector<std::vector<Row>> replaced; ///< rows from before a `Reload`, which screens may still show
};
