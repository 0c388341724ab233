#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>

/// Keeps assets by name, so that each one is loaded only once.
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

private:
    std::map<std::string, std::shared_ptr<T>, std::less<>> known;
};
