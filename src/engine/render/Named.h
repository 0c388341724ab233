#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>

/// Loads each asset only once, and shares it with everybody who needs it.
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
