/*
 * Checks that colour codes are read with or without "#", with or without alpha, and written back
 * in the same form.
 */
#include "engine/base/Colour.h"

#include <gtest/gtest.h>

TEST(Colour, ReadsAndWritesHexadecimalCodes) {
    // In short codes each digit counts twice. Seven digits are read like the short code 123, which
    // is 112233.
    const std::pair<const char*, std::optional<Colour>> cases[] = {
        {"#FF000080", Colour{1, 0, 0, 128 / 255.0f}},
        {"ff0000", Colour{1, 0, 0, 1}},
        {"#F00", Colour{1, 0, 0, 1}},
        {"F008", Colour{1, 0, 0, 0x88 / 255.0f}},
        {"1234567", Colour::Parse("112233")},
        {"", {}},
        {"#", {}},
        {"12345", {}},
        {"##F00", {}},
        {"-12", {}},
        {"GGGGGG", {}},
    };
    for (auto& [text, colour] : cases) EXPECT_EQ(colour, Colour::Parse(text)) << text;
    for (const char* text : {"#FFD54A", "#01020380"}) EXPECT_EQ(text, Colour::Parse(text)->Text());
}
