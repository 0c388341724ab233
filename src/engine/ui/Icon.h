#pragma once
#include <string>

struct Node;

/// The name of a picture in assets/icons. A template that names one that isn't there is told so.
struct Icon : std::string {
    using std::string::string;
    using std::string::operator=;
};
bool ReadValue(const Node& from, Icon& to);
