/*
 * Keeps a list of numbers as one comma-separated text, so {4001, 4012} is saved as "4001,4012".
 * Each assignment replaces the whole text, and each read parses it again.
 */
#pragma once
#include "core/Values.h"
#include "engine/base/Numbers.h"

#include <fmt/ranges.h>

/// A saved list of whole numbers.
///
///     StoredList seen("SeenBalls");
///     seen = {4001, 4012};
class StoredList {
public:
    // Create only one list per name, as `UniqueKey` throws on the second.
    explicit StoredList(std::string name) : text(UniqueKey(std::move(name))) {}

    StoredList& operator=(const std::vector<int>& list) {
        text = fmt::format("{}", fmt::join(list, ","));
        return *this;
    }
    std::vector<int> operator*() const {
        std::vector<int> list;
        for (std::string_view rest = *text; !rest.empty();) {
            // After the last comma `find` returns npos, so `min` takes the rest as the final
            // piece.
            const size_t end = std::min(rest.find(','), rest.size());
            // Pieces that can't be read as numbers are left out.
            if (const auto number = Numbers::Read<int>(rest.substr(0, end))) list.push_back(*number);
            rest.remove_prefix(std::min(end + 1, rest.size()));
        }
        return list;
    }

private:
    Stored<std::string> text;
};
