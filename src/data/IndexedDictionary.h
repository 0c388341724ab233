#pragma once
#include <stdexcept>
#include <unordered_set>
#include <utility>
#include <vector>

/// A list of values with different keys, in the order in which they were added.
template <class TKey, class TValue>
class IndexedDictionary {
public:
    void Add(const TKey& key, TValue value) {
        if (!keys.insert(key).second) throw std::invalid_argument("key added twice");
        values.push_back(std::move(value));
    }
    bool ContainsKey(const TKey& key) const { return keys.contains(key); }
    int Count() const { return int(values.size()); }
    const std::vector<TValue>& Values() const { return values; }

private:
    std::unordered_set<TKey> keys;
    std::vector<TValue> values;
};
