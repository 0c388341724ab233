#pragma once
#include <string>
#include <string_view>

/// Capital and small letters of every script, whatever the computer's language: for searching and for labels.
namespace Letters {

std::string Upper(std::string_view text);
std::string Lower(std::string_view text);
/// Small letters without accents, as somebody types who is in a hurry: "uber" for "Über", "strasse" for "Straße".
std::string Plain(std::string_view text);

/// The characters of a text. What is not UTF-8 becomes U+FFFD.
std::u32string Characters(std::string_view text);
std::string Text(std::u32string_view characters);

bool IsText(std::string_view bytes); ///< whether all of it is UTF-8

} // namespace Letters
