#pragma once
#include <string>
#include <string_view>

/// Handles text in any script. Upper and lower case don't depend on the computer's language.
namespace Letters {

std::string Upper(std::string_view text);
std::string Lower(std::string_view text);
/// Returns the text in lower case and without accents, so that a search for "strasse uber" finds "Straße Über".
std::string Plain(std::string_view text);
/// Returns a key for sorting texts the way people expect: Ä next to A, and "track 2" before "track 10".
std::string SortKey(std::string_view text);

/// Convert between UTF-8 and a list of characters. Each invalid character becomes U+FFFD.
std::u32string Characters(std::string_view text);
std::string Text(std::u32string_view characters);

bool IsUtf8(std::string_view bytes);

} // namespace Letters
