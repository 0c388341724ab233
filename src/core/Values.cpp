#include "core/Values.h"

#include <set>
#include <stdexcept>

std::string OnlyKey(std::string name) {
    static std::set<std::string> taken;
    if (!taken.insert(name).second) throw std::logic_error("two stored values are called " + name);
    return name;
}
