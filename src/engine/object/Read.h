#pragma once
#include "engine/base/Colour.h"
#include "engine/base/Maths.h"
#include "engine/base/Names.h"
#include "engine/object/Node.h"

#include <array>
#include <vector>

/// Read a value from a file into a member. Return false if the value doesn't fit, and leave the member as it was. A
/// single number sets all parts of a vector. Other types can add their own `bool ReadValue(const Node&, Type&)` next to
/// their declaration.
bool ReadValue(const Node& from, bool& to);
bool ReadValue(const Node& from, int& to);
bool ReadValue(const Node& from, float& to);
bool ReadValue(const Node& from, double& to);
bool ReadValue(const Node& from, std::string& to);
bool ReadValue(const Node& from, vec2& to);
bool ReadValue(const Node& from, vec3& to);
bool ReadValue(const Node& from, vec4& to);
bool ReadValue(const Node& from, Colour& to);

/// Values that files can refer to by name. The style sheet provides them.
struct NamedValues {
    std::optional<Colour> (*colour)(std::string_view name) = nullptr;
    std::optional<float> (*length)(std::string_view name) = nullptr;
};
inline constinit NamedValues namedValues;

template <class Enum>
    requires std::is_enum_v<Enum>
bool ReadValue(const Node& from, Enum& to) {
    auto found = Names::Find<Enum>(from.text);
    if (found) to = *found;
    return found.has_value();
}

template <class T>
concept Readable = requires(const Node& from, T& to) { ReadValue(from, to); };

template <Readable T>
bool ReadValue(const Node& from, std::vector<T>& to) {
    if (from.kind != Node::List) return false;
    std::vector<T> all(from.items.size());
    for (size_t i = 0; i < all.size(); ++i)
        if (!ReadValue(from.items[i], all[i])) return false;
    to = std::move(all);
    return true;
}

template <Readable T, size_t count>
bool ReadValue(const Node& from, std::array<T, count>& to) {
    if (from.kind != Node::List || from.items.size() != count) return false;
    std::array<T, count> all{};
    for (size_t i = 0; i < count; ++i)
        if (!ReadValue(from.items[i], all[i])) return false;
    to = std::move(all);
    return true;
}
