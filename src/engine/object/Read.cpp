/*
 * Converts nodes to the types of fields. Each overload returns whether the node fits and otherwise
 * leaves `to` as it was, so a field keeps its earlier value.
 */
#include "engine/object/Read.h"

#include <cmath>

namespace {

template <class Vector>
bool ReadVector(const Node& from, Vector& to) {
    // Filled first and copied at the end, so a list with a bad entry doesn't change half of `to`.
    Vector result;
    if (from.kind == Node::Number) {
        // A single number sets all components: 2 becomes (2, 2, 2) in a `vec3`.
        result = Vector(float(from.number));
    } else {
        if (from.kind != Node::List || int(from.items.size()) != Vector::length()) return false;
        for (int i = 0; i < Vector::length(); ++i)
            if (!ReadValue(from.items[size_t(i)], result[i])) return false;
    }
    to = result;
    return true;
}

} // namespace

bool ReadValue(const Node& from, bool& to) {
    if (from.kind == Node::Flag) to = from.flag;
    return from.kind == Node::Flag;
}

bool ReadValue(const Node& from, double& to) {
    if (from.kind == Node::Number) to = from.number;
    return from.kind == Node::Number;
}

bool ReadValue(const Node& from, float& to) {
    if (from.kind == Node::Number) {
        to = float(from.number);
        return true;
    }
    // Anything but a number is looked up as a named length, if a lookup is installed. This also
    // works for entries of vectors.
    auto length = namedValues.length ? namedValues.length(from.text) : std::nullopt;
    if (length) to = *length;
    return length.has_value();
}

bool ReadValue(const Node& from, int& to) {
    // The limit lies below the largest `int`, 2,147,483,647, so the conversion can't overflow. 3.0
    // fits, 2.5 doesn't.
    bool fits = from.kind == Node::Number && std::abs(from.number) < 2e9 && from.number == std::trunc(from.number);
    if (fits) to = int(from.number);
    return fits;
}

bool ReadValue(const Node& from, std::string& to) {
    if (from.kind == Node::Text) to = from.text;
    return from.kind == Node::Text;
}

bool ReadValue(const Node& from, vec2& to) { return ReadVector(from, to); }
bool ReadValue(const Node& from, vec3& to) { return ReadVector(from, to); }
bool ReadValue(const Node& from, vec4& to) { return ReadVector(from, to); }

bool ReadValue(const Node& from, Colour& to) {
    auto colour = Colour::Parse(from.text);
    if (!colour && namedValues.colour) colour = namedValues.colour(from.text);
    if (colour) to = *colour;
    return colour.has_value();
}
