#pragma once
#include "core/Values.h"

#include <map>

/// A saved value that belongs to one row of a table:
///
///     Stored<int>& StarNum() const { return SavedOf<int>("StarNum", SongId); }
template <class T>
Stored<T>& SavedOf(std::string_view name, int id, T first = T()) {
    static std::map<std::string, StoredById<T>, std::less<>> all;
    auto found = all.find(name);
    if (found == all.end()) found = all.try_emplace(std::string(name), std::string(name), std::move(first)).first;
    return found->second[id];
}
