/*
 * Lays out short texts and checks the widths, line counts, scale and glyphs that come back. Widths
 * are compared with those of other layouts in the same style, so the tests hold whatever the font
 * measures. The language is shared by all layouts, and a test that changes it has to set it back.
 */
#include "engine/ui/TextLayout.h"

#include "engine/ui/Fonts.h"

#include <gtest/gtest.h>

namespace {

TEST(TextLayout, LinesStayWithinTheirWidth) {
    TextStyle style;
    const std::string words = "The ninth lighthouse stands at the end of a very long road";
    const float whole = TextLayout(words, style, {}).size.x;
    struct Case {
        TextLayout::Overflow ifLong;
        float room;
        size_t lines;
        float scale;
    };
    // At half the width Shrink stops at 0.8, yet the result must still keep within the room.
    // WrapOnce makes no third line even in a fifth of the width. In a room of 1, Wrap puts each of
    // the 58 characters, spaces included, on its own line.
    for (auto [ifLong, room, lines, scale] : {Case{TextLayout::Cut, whole + 1, 1, 1},
                                              {TextLayout::Cut, whole / 2, 1, 1},
                                              {TextLayout::Shrink, whole * 0.9f, 1, 0.9f},
                                              {TextLayout::Shrink, whole / 2, 1, 0.8f},
                                              {TextLayout::Wrap, whole * 0.6f, 2, 1},
                                              {TextLayout::Wrap, 1, 58, 1},
                                              {TextLayout::WrapOnce, whole * 0.6f, 2, 1},
                                              {TextLayout::WrapOnce, whole / 5, 2, 1},
                                              {TextLayout::Cut, 1, 1, 1}}) {
        SCOPED_TRACE(fmt::format("{} in {}", int(ifLong), room));
        const TextLayout layout(words, style, {room, ifLong});
        // One letter can be wider than a room of 1, so there only the lines and the scale are
        // checked.
        if (room > 1) EXPECT_LE(layout.size.x, room + 0.1f);
        EXPECT_EQ(lines, layout.lines.size());
        EXPECT_NEAR(scale, layout.scale, 0.001f);
    }
}

TEST(TextLayout, AllLinesShrinkTogether) {
    const TextStyle style;
    const float whole = TextLayout("A very long line", style, {}).size.x;
    for (const char* text : {"A short one\nA very long line", "A very long line\nA short one"}) {
        const TextLayout layout(text, style, {whole * 0.9f, TextLayout::Shrink});
        EXPECT_NEAR(0.9f, layout.scale, 0.001f);
        // The third character tells which line is the short one: an 's' means that it comes first.
        // It would fit unshrunk, but has to take the 0.9 of the long line.
        const TextLayout::Line& other = layout.lines[text[2] == 's' ? 0 : 1];
        EXPECT_NEAR(TextLayout("A short one", style, {}).size.x * 0.9f, other.width, 0.1f) << text;
    }
}

TEST(TextLayout, EveryScriptHasItsLettersAndDirection) {
    TextStyle style;
    for (auto* text : {"Rooftop Relay", "Маяк", "夜の海", "ทะเล", "समुद्र", "한국어", "منارة", "ليلة 2024 Bay"}) {
        const TextLayout layout(text, style, {});
        // Glyph 0 is what a font draws for a character that it lacks.
        for (const TextLayout::Letter& letter : layout.letters) EXPECT_NE(0u, letter.glyph) << text;
    }
    // Letters are stored from left to right as drawn, so the number that ends this right-to-left
    // text comes first.
    const TextLayout arabic("منارة 12", style, {});
    ASSERT_TRUE(arabic.lines[0].isRightToLeft);
    EXPECT_EQ(Fonts::Main(Font::Plain).number, arabic.letters[0].face) << "the number is on the left";
}

TEST(TextLayout, SomeCharactersLookDifferentInEachLanguage) {
    std::set<uint32_t> drawn;
    for (auto* language : {"zh-Hans", "zh-Hant", "ja"}) {
        TextLayout::SetLanguage(language);
        drawn.insert(TextLayout("骨", {}, {}).letters.at(0).glyph);
    }
    TextLayout::SetLanguage("en");
    EXPECT_EQ(3u, drawn.size());
}

TEST(TextLayout, LinesBreakByTheRulesOfTheirLanguage) {
    const TextStyle style;
    const struct {
        const char *text, *first; ///< `first` is the part that fits on the first line
    } cases[] = {
        {"새로운 노래", "새로운"}, {"ずっと「夜」", "ずっと"}, {"ずっとっと", "ずっ"}, {"เพลง\u200bใหม่", "เพลง"}};
    for (auto [text, first] : cases) {
        // The room holds about one wide character more than `first`, so a break by width alone
        // would come too late. A line may not end with 「 or begin with っ, which is why と moves
        // down as well in ずっとっと.
        const float room = TextLayout(first, style, {}).size.x + style.size * 1.2f;
        EXPECT_EQ(TextLayout(first, style, {}).letters.size(),
                  TextLayout(text, style, {room, TextLayout::Wrap}).lines[0].end)
            << text;
    }
}

TEST(TextLayout, OnlyColourTagsAreMarkup) {
    // The second closing tag has nothing to close and stays as text. Only the three letters of
    // "red" point to colour 0.
    const TextLayout layout("1 < 2 <b>x</b> <color=#FF0000>red</color></color>", {}, {});
    EXPECT_EQ(TextLayout("1 < 2 <b>x</b> red</color>", {}, {}).size.x, layout.size.x);
    ASSERT_EQ(1u, layout.colours.size());
    EXPECT_EQ(3, std::ranges::count(layout.letters, 0, &TextLayout::Letter::colour));
    EXPECT_EQ(1u, TextLayout("", {}, {}).lines.size());
}

TEST(TextLayout, AllDigitsInAScoreHaveTheSameWidth) {
    const TextStyle score("count");
    EXPECT_EQ(TextLayout("111", score, {}).size.x, TextLayout("888", score, {}).size.x);
}

} // namespace
