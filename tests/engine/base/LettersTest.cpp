/*
 * Checks changes of case, plain text for searching, keys for sorting and the repair of broken
 * UTF-8, with several scripts.
 */
#include "engine/base/Letters.h"

#include <gtest/gtest.h>

#include <algorithm>

TEST(Letters, ChangeCaseInEveryScript) {
    EXPECT_EQ("ÄRGER ΣΟΦΊΑ ЖУК 夜 I", Letters::Upper("ärger σοφία жук 夜 i"));
    EXPECT_EQ("ärger жук ი i", Letters::Lower("ÄRGER ЖУК Ი I"));
}

TEST(Letters, PlainTextHasNoAccents) {
    EXPECT_EQ("uber nguyen елка が 夜", Letters::Plain("Über Nguyễn Ёлка が 夜"));
    EXPECT_EQ("uber", Letters::Plain("U\u0308ber")) << "the accent is a separate character";
    EXPECT_EQ("grosse strasse coeur aether orsted zolty", Letters::Plain("GROẞE Straße Cœur Æther Ørsted Żółty"));
}

TEST(Letters, SortKeysIgnoreAccentsAndCompareNumbers) {
    // Numbers compare by value: "track10" comes after "Track02", and "2/01" before "10/1".
    const char* const sorted[] = {"Ära", "Band", "CD 2/01 b", "CD 10/1 a", "track", "track1", "Track02", "track10"};
    EXPECT_TRUE(std::ranges::is_sorted(sorted, {}, Letters::SortKey));
}

TEST(Letters, OnlyBrokenCharactersAreReplaced) {
    // A sequence that is cut short becomes one replacement character, and the letter after it is
    // kept. The overlong form C0 80 gives two, an encoded surrogate one.
    const std::pair<const char*, const char*> cases[] = {
        {"a\xFFz", "a\uFFFDz"},       {"\xE5\xA4", "\uFFFD"}, {"\xC3z", "\uFFFDz"},
        {"\xC0\x80", "\uFFFD\uFFFD"}, {"🎵", "🎵"},           {"\xED\xA0\x80", "\uFFFD"},
    };
    for (auto& [text, read] : cases) EXPECT_EQ(read, Letters::Text(Letters::Characters(text)));
}
