#pragma once
#include <stdexcept>
#include <unordered_map>
#include <vector>

/// A map that keeps its values in the order in which they were added.
template <class TKey, class TValue>
class IndexedDictionary {
public:
    void Add(const TKey& key, TValue value) {
        if (!positions.try_emplace(key, values.size()).second) throw std::invalid_argument("key added twice");
        values.push_back(std::move(value));
    }
    bool ContainsKey(const TKey& key) const { return positions.contains(key); }
    int Count() const { return int(values.size()); }
    const std::vector<TValue>& Values() const { return values; }

private:
    std::unordered_map<TKey, size_t> positions;
    std::vector<TValue> values;
};
