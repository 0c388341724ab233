#include "engine/base/Letters.h"

#include <cwctype>
#include <hb.h>
#include <locale.h>
#include <optional>

namespace Letters {
namespace {

constexpr char32_t unreadable = 0xFFFD;

/// A language of no country: the case of letters without the habits of one.
locale_t AnyLanguage() {
    static locale_t const one = ::newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return one;
}

/// Takes the first character off. Nothing where it is not UTF-8.
std::optional<char32_t> Take(std::string_view& text) {
    auto first = static_cast<unsigned char>(text[0]);
    text.remove_prefix(1);
    if (first < 0x80) return first;
    int more = first < 0xC2 ? 0 : first < 0xE0 ? 1 : first < 0xF0 ? 2 : first < 0xF5 ? 3 : 0;
    if (more == 0) return {};
    char32_t value = first & (0x3F >> more);
    for (int left = more; left > 0; left--) {
        if (text.empty() || (text[0] & 0xC0) != 0x80) return {};
        value = value << 6 | char32_t(text[0] & 0x3F);
        text.remove_prefix(1);
    }
    constexpr char32_t smallest[] = {0, 0x80, 0x800, 0x10000};
    bool half = value >= 0xD800 && value <= 0xDFFF;
    if (value < smallest[more] || value > 0x10FFFF || half) return {};
    return value;
}

std::string Change(std::string_view text, wint_t (*change)(wint_t, locale_t)) {
    locale_t language = AnyLanguage();
    std::u32string characters = Characters(text);
    if (language)
        for (char32_t& one : characters) one = char32_t(change(wint_t(one), language));
    return Text(characters);
}

/// What a letter that no accent explains is typed as.
std::u32string_view Typed(char32_t letter) {
    switch (letter) {
    case U'ß': return U"ss";
    case U'œ': return U"oe";
    case U'æ': return U"ae";
    case U'þ': return U"th";
    case U'ø': return U"o";
    case U'ł': return U"l";
    case U'đ':
    case U'ð': return U"d";
    case U'ı': return U"i";
    default: return {};
    }
}

} // namespace

std::string Upper(std::string_view text) { return Change(text, towupper_l); }
std::string Lower(std::string_view text) { return Change(text, towlower_l); }

std::string Plain(std::string_view text) {
    const auto isAccent = [](hb_codepoint_t mark) { return mark >= 0x300 && mark < 0x370; };
    std::u32string letters = Characters(Lower(text));
    for (char32_t& letter : letters)
        for (hb_codepoint_t base = 0, mark = 0; // one accent after the other
             letter >= 0x80 && hb_unicode_decompose(hb_unicode_funcs_get_default(), letter, &base, &mark) &&
             isAccent(mark);)
            letter = base;
    std::u32string plain;
    for (char32_t letter : letters)
        if (const auto typed = Typed(letter); !typed.empty())
            plain += typed;
        else if (!isAccent(letter))
            plain += letter;
    return Text(plain);
}

std::u32string Characters(std::string_view text) {
    std::u32string result;
    result.reserve(text.size());
    while (!text.empty()) result += Take(text).value_or(unreadable);
    return result;
}

bool IsText(std::string_view bytes) {
    while (!bytes.empty())
        if (!Take(bytes)) return false;
    return true;
}

std::string Text(std::u32string_view characters) {
    std::string result;
    result.reserve(characters.size());
    for (char32_t one : characters) {
        if (one < 0x80) {
            result += char(one);
            continue;
        }
        int more = one < 0x800 ? 1 : one < 0x10000 ? 2 : 3;
        constexpr int marks[] = {0, 0xC0, 0xE0, 0xF0};
        result += char(marks[more] | int(one >> (6 * more)));
        while (more-- > 0) result += char(0x80 | int(one >> (6 * more) & 0x3F));
    }
    return result;
}

} // namespace Letters
