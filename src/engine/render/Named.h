#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>

/// What was loaded by name, so that everybody shares it.
template <class T>
class Named {
public:
    template <class Load>
    std::shared_ptr<T> Get(std::string_view name, Load&& load) {
        auto found = known.find(name);
        if (found != known.end()) return found->second;
        std::shared_ptr<T> loaded = load(std::string(name));
        return known.emplace(name, std::move(loaded)).first->second;
    }
    /// Lets go of what nobody else holds.
    void Trim() {
        std::erase_if(known, [](auto& entry) { return entry.second.use_count() == 1; });
    }

private:
    std::map<std::string, std::shared_ptr<T>, std::less<>> known;
};
