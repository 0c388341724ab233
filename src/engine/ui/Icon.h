#pragma once
#include <string>

struct Node;

/// The name of an image in assets/icons. Templates can only set names that exist.
struct Icon : std::string {
    using std::string::string;
    using std::string::operator=;
};
bool ReadValue(const Node& from, Icon& to);
