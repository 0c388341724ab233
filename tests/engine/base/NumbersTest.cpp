/*
 * Checks how numbers are read and written and how placeholders in texts are filled. The separators
 * and units are shared state that stays set after a test. The last case of each table that changes
 * them therefore sets the English form, which the later tests expect; a new case belongs above it.
 */
#include "engine/base/Digits.h"
#include "engine/base/Format.h"

#include <gtest/gtest.h>

TEST(Numbers, InvalidTextIsNotZero) {
    // Spaces and line ends around the number are ignored and one sign is allowed. 2147483647 is
    // the largest int, so one more gives no value instead of wrapping around.
    const std::pair<const char*, std::optional<int>> cases[] = {
        {"12", 12},         {" -12\r", -12}, {"+7", 7},   {"2147483647", 2147483647},
        {"2147483648", {}}, {"", {}},        {"  ", {}},  {"1.5", {}},
        {"1,000", {}},      {"12a", {}},     {"+-7", {}}, {"++7", {}},
        {"0x10", {}},       {"1 2", {}},
    };
    for (auto& [text, value] : cases) EXPECT_EQ(value, Numbers::Read<int>(text)) << text;
}

TEST(Numbers, RealNumbersCanHaveThousandsSeparators) {
    // Commas may stand between digits before the decimal point, but neither first, as in ",5", nor
    // after the point, as in "0.5,0.6". 1e99 is too large for a float and gives no value, just
    // like "nan" and "inf".
    const std::pair<const char*, std::optional<float>> cases[] = {
        {"1.5", 1.5f},   {" -.5 ", -0.5f}, {"1,234,567.5", 1234567.5f},
        {"3", 3.0f},     {"1e3", 1000.0f}, {"1e99", {}},
        {"0.5,0.6", {}}, {"nan", {}},      {"inf", {}},
        {"", {}},        {".", {}},        {",5", {}},
    };
    for (auto& [text, value] : cases) EXPECT_EQ(value, Numbers::Read<float>(text)) << text;
}

TEST(Numbers, RealNumbersAreWrittenWithUpToSevenDigits) {
    EXPECT_EQ("0.1234568", Numbers::Text(0.123456789f));
    EXPECT_EQ("1.5", Numbers::Text(1.5f));
    EXPECT_EQ("0", Numbers::Text(-0.0f));
    // How large numbers are written is left open, as long as they can be read back exactly.
    EXPECT_EQ(1e20f, Numbers::Read<float>(Numbers::Text(1e20f)));
}

// The sample number teaches both separators: in "1.240,5" the first one groups thousands and the
// last one marks the decimals, so 12345678 becomes "12.345.678" and 0.25 becomes "0,25".
TEST(Numbers, UseTheSeparatorsOfTheLanguage) {
    const struct {
        const char *sample, *price, *seconds, *brief;
    } cases[] = {{"1 240,5", "12 345 678", "0,25", "1,5K"},
                 {"1.240,5", "12.345.678", "0,25", "1,5K"},
                 {"1,240.5", "12,345,678", "0.25", "1.5K"}};
    for (auto& [sample, price, seconds, brief] : cases) {
        Numbers::SetSeparatorsFrom(sample);
        EXPECT_EQ(price, Numbers::Text(12345678, "#,0"));
        EXPECT_EQ(seconds, Numbers::Text(0.25, "0.00"));
        EXPECT_EQ(brief, Numbers::Short(1500));
    }
}

// The text starts with the factor between units, followed by their names in rising order. A double
// space makes the second space part of the name, hence "1.2 jt". With a factor of 10000, 1,234,567
// is 123.4567 of the first unit and is cut to "123.4万". Invalid units keep those of the case
// before, so the order of these cases matters.
TEST(Numbers, ShortNumbersUseTheUnitsOfTheLanguage) {
    const struct {
        const char* units;
        int64_t value;
        const char* text;
    } cases[] = {{"1000  rb  jt  M", 1'200'000, "1.2 jt"}, {"1000  mil  M", 1'200'000'000, "1200 M"},
                 {"10000 万 億", 9'999, "9999"},           {"10000 万 億", 1'234'567, "123.4万"},
                 {"10000 万 億", 120'000'000, "1.2億"},    {"7 X", 120'000'000, "1.2億"}, // invalid units are ignored
                 {"1000 K M B T Q", 1'200'000, "1.2M"}};
    for (auto& [units, value, text] : cases) {
        Numbers::SetUnitsFrom(units);
        EXPECT_EQ(text, Numbers::Short(value)) << units;
    }
}

// Rounding down keeps 999,999 at "999.9K", where rounding to the nearest would give 1000K.
// Negative numbers are written in full, and beyond the last unit the number itself grows, as in
// "1200Q".
TEST(Numbers, TheShortFormRoundsDown) {
    const std::pair<int64_t, const char*> cases[] = {
        {-1500, "-1500"},
        {0, "0"},
        {999, "999"},
        {1000, "1K"},
        {1500, "1.5K"},
        {1999, "1.9K"},
        {999'999, "999.9K"},
        {1'000'000, "1M"},
        {1'999'999, "1.9M"},
        {2'000'000, "2M"},
        {3'400'000'000, "3.4B"},
        {5'000'000'000'000, "5T"},
        {1'200'000'000'000'000, "1.2Q"},
        {1'200'000'000'000'000'000, "1200Q"},
    };
    for (auto& [value, text] : cases) EXPECT_EQ(text, Numbers::Short(value));
}

// Upper and lower case are equal and negative numbers work, unlike in `Short`. A unit needs a
// number before it, and "3b" is refused although `Short` writes billions.
TEST(Numbers, CanBeTypedInTheShortForm) {
    const std::pair<const char*, std::optional<double>> cases[] = {
        {"1.5K", 1500}, {" 2m ", 2e6}, {"1,250", 1250}, {"-3k", -3000}, {"7", 7},
        {"K", {}},      {"", {}},      {"2x", {}},      {"3b", {}},
    };
    for (auto& [text, value] : cases) EXPECT_EQ(value, Numbers::ReadShort(text)) << text;
}

// The arguments are 7, "Ada", 2.5 and -1234567. A positive width aligns to the right, a negative
// one to the left. "{2:0}" rounds 2.5 up to 3, and a number pattern has no effect on text. One
// invalid placeholder leaves the whole text unfilled, so the valid {0} in "{} {0}" stays too.
TEST(Format, FillsPlaceholdersAndLeavesInvalidTextAlone) {
    const std::pair<const char*, const char*> cases[] = {
        {"{1}: {0} of {0}", "Ada: 7 of 7"},
        {"[{0,4}|{0,-4}]", "[   7|7   ]"},
        {"{2:0.00} {2:0} {3:#,0} {0:00}", "2.50 3 -1,234,567 07"},
        {"{2,6:0.0}", "   2.5"},
        {"{0:0.##} {2:0.##} {2:0.00#}", "7 2.5 2.50"},
        {"{{{0}}}", "{7}"},
        {"{1:0.00}", "Ada"},
        {"{4}", "{4}"},
        {"{0", "{0"},
        {"0} {0}", "0} {0}"},
        {"{} {0}", "{} {0}"},
        {"{0:what}", "{0:what}"},
    };
    for (auto& [format, text] : cases) EXPECT_EQ(text, Format(format, 7, "Ada", 2.5f, -1234567)) << format;
}

TEST(Format, CanFormatEachDigitOfANumber) {
    // The first format wraps each digit, the second one the joined result. Zero still counts as
    // one digit.
    EXPECT_EQ("<(1)(0)(5)>", FormatDigits(105, "({0})", "<{0}>"));
    EXPECT_EQ("(0)", FormatDigits(0, "({0})"));
}
