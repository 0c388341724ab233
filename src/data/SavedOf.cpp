/*
 * Hands out saved values whose names are only known at run time, from one map for each type.
 */
#include "data/SavedOf.h"

#include <map>

template <class T>
Stored<T>& SavedOf(std::string_view name, int id, T first) {
    static std::map<std::string, StoredById<T>, std::less<>> all;
    auto found = all.find(name);
    // `first` only matters for a new name; later calls get the existing entry, whatever they pass.
    if (found == all.end()) found = all.try_emplace(std::string(name), std::string(name), std::move(first)).first;
    return found->second[id];
}

template Stored<int>& SavedOf(std::string_view, int, int);
template Stored<bool>& SavedOf(std::string_view, int, bool);
template Stored<std::string>& SavedOf(std::string_view, int, std::string);
template Stored<Calendar::Moment>& SavedOf(std::string_view, int, Calendar::Moment);
