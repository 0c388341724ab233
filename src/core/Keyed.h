#pragma once
#include <list>
#include <string>
#include <string_view>

/// Values by name and group, made when first asked for. They never move.
template <class T>
struct Keyed {
    struct Entry {
        std::string name, group;
        T value{};
    };
    std::list<Entry> entries;

    T& At(std::string_view name, std::string_view group) {
        for (Entry& entry : entries)
            if (entry.name == name && entry.group == group) return entry.value;
        return entries.emplace_back(Entry{std::string(name), std::string(group)}).value;
    }
};
