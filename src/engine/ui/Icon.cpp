/*
 * Sets an icon from a node's text if that is empty or names an existing PNG; otherwise `to` stays
 * unchanged.
 */
#include "engine/ui/Icon.h"

#include "engine/object/Node.h"
#include "engine/store/Files.h"

#include <fmt/format.h>

bool ReadValue(const Node& from, Icon& to) {
    const bool fits = from.text.empty() || Files::Exists(Files::Assets(fmt::format("icons/{}.png", from.text)));
    if (fits) to = from.text;
    return fits;
}
