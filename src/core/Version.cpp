/*
 * Parses dotted text strictly: one bad piece rejects the whole version.
 */
#include "core/Version.h"

#include "engine/base/Numbers.h"

#include <algorithm>

std::optional<Version> Version::Read(std::string_view text) {
    Version version;
    size_t count = 0;
    // `from` passes the size after the last piece: for "1.10" it goes 0, 2, 5 and the loop ends.
    for (size_t from = 0; from <= text.size(); ++count) {
        const size_t end = std::min(text.find('.', from), text.size());
        const auto number = Numbers::Read<int>(text.substr(from, end - from));
        if (!number || *number < 0 || count == version.numbers.size()) return {};
        version.numbers[count] = *number;
        from = end + 1;
    }
    return count < 2 ? std::nullopt : std::optional(version);
}
