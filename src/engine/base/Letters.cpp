/*
 * Decodes UTF-8 into whole characters, changes those, and encodes them again. `Take` does the
 * decoding for both `Characters` and `IsUtf8`, so they agree on what is invalid. `SortKey` builds
 * on `Plain`, which makes its order ignore case and accents as well.
 */
#include "engine/base/Letters.h"

#include <algorithm>
#include <optional>
#include <utf8proc.h>

namespace Letters {
namespace {

/// Removes the first character from the text and returns it, or nullopt if it isn't valid UTF-8.
std::optional<char32_t> Take(std::string_view& text) {
    const auto* bytes = reinterpret_cast<const utf8proc_uint8_t*>(text.data());
    utf8proc_int32_t character = 0;
    const auto length = utf8proc_iterate(bytes, std::ssize(text), &character);
    size_t end = length > 0 ? size_t(length) : 1;
    // The bytes E2 82 41 are a broken character and an "A": the first two are removed together and
    // give one U+FFFD, and the "A" is kept. A stray byte below C2 is removed alone.
    if (length < 0 && bytes[0] >= 0xC2) // the bytes that follow belong to the broken character
        while (end < text.size() && (bytes[end] & 0xC0) == 0x80) end++;
    text.remove_prefix(end);
    return length > 0 ? std::optional(char32_t(character)) : std::nullopt;
}

// Replaces one character by one, so the number of characters stays the same, though the number of
// bytes may not.
std::string Change(std::string_view text, utf8proc_int32_t (*change)(utf8proc_int32_t)) {
    std::u32string characters = Characters(text);
    for (char32_t& one : characters) one = char32_t(change(utf8proc_int32_t(one)));
    return Text(characters);
}

/// Returns what people type instead of a letter such as æ or ø, which can't be split into a plain letter and an accent.
std::u32string_view PlainFormOf(const char32_t& letter) {
    switch (letter) {
    case U'œ': return U"oe";
    case U'æ': return U"ae";
    case U'þ': return U"th";
    case U'ø': return U"o";
    case U'ł': return U"l";
    case U'đ':
    case U'ð': return U"d";
    case U'ı': return U"i";
    // The view points to the caller's character, so it must be used while that character exists.
    default: return {&letter, 1};
    }
}

} // namespace

std::string Upper(std::string_view text) { return Change(text, utf8proc_toupper); }
std::string Lower(std::string_view text) { return Change(text, utf8proc_tolower); }

std::string Plain(std::string_view text) {
    // Folding also turns "ß" into "ss", and "Ü" becomes "u" followed by the accent U+0308.
    // `PlainFormOf` needs only small letters because of this.
    constexpr auto steps = utf8proc_option_t(UTF8PROC_CASEFOLD | UTF8PROC_DECOMPOSE);
    std::u32string plain;
    for (char32_t character : Characters(text)) {
        utf8proc_int32_t parts[8];
        int boundary = 0;
        const auto count =
            utf8proc_decompose_char(utf8proc_int32_t(character), parts, std::size(parts), steps, &boundary);
        for (char32_t part : std::span(parts, size_t(count)))
            if (part < 0x300 || part >= 0x370) plain += PlainFormOf(part); // skips accents
    }
    auto* letters = reinterpret_cast<utf8proc_int32_t*>(plain.data());
    // Joins what was split but isn't an accent, such as Korean syllables. The result is never
    // longer, so it fits in place.
    plain.resize(size_t(utf8proc_normalize_utf32(letters, std::ssize(plain), UTF8PROC_COMPOSE)));
    return Text(plain);
}

std::string SortKey(std::string_view text) {
    std::string order;
    const std::string plain = Plain(text);
    for (size_t i = 0; i < plain.size();) {
        // Without a digit at `i`, `end` equals `i`, and the character is copied as it is.
        const size_t end = std::min(plain.find_first_not_of("0123456789", i), plain.size());
        if (end == i) {
            order += plain[i++];
            continue;
        }
        // Leading zeros don't count: "007" gives "17", the same as "7", and "000" gives just "0".
        const size_t number = std::min(plain.find_first_not_of('0', i), end);
        // "track 2" becomes "track 12" and "track 10" becomes "track 210", so comparing the keys
        // as plain text puts 2 first. The count is limited to 9 to stay a single digit.
        order += char('0' + std::min(end - number, size_t(9))); // numbers with fewer digits come first
        order.append(plain, number, end - number);
        i = end;
    }
    return order;
}

std::u32string Characters(std::string_view text) {
    std::u32string result;
    result.reserve(text.size());
    while (!text.empty()) result += Take(text).value_or(U'\uFFFD');
    return result;
}

bool IsUtf8(std::string_view bytes) {
    while (!bytes.empty())
        if (!Take(bytes)) return false;
    return true;
}

std::string Text(std::u32string_view characters) {
    std::string result;
    result.reserve(characters.size());
    for (char32_t one : characters) {
        utf8proc_uint8_t bytes[4];
        result.append(bytes, bytes + utf8proc_encode_char(utf8proc_int32_t(one), bytes));
    }
    return result;
}

} // namespace Letters
