/*
 * Checks that a table of positions can move and resize parts of an open window for each language,
 * and that switching languages undoes it again. The table is supplied by the test, and each switch
 * sets the current language before loading, while the window stays open.
 */
#include "ui/UILanguageLayout.h"

#include "content/Languages.h"
#include "data/TableParser.h"
#include "support/StartedGame.h"
#include "ui/ReceivedTipWnd.h"

using testing::HasSubstr;

TEST_F(StartedGame, ALanguageCanMovePartsOfAWindow) {
    TableParser::PreferTextsFrom([](std::string_view name) -> std::optional<std::string> {
        if (name != "positions") return {};
        return "about\nWindow\tItem\tLanguage\tX\tY\tLetters\tWidth\tHeight\n"
               "ReceivedTipWnd\tcontent\tSpanish\t12\t-4\t30\t0\t0\n"
               "ReceivedTipWnd\ticon\tSpanish\t0\t8\t0\t200\t0\n"
               "ReceivedTipWnd\ticon\tEnglish\t3\t5\t0\t0\t0";
    });
    Languages::Load();
    auto window = ReceivedTipWnd::Open();
    auto& text = *window->content;
    const float usual = text.size;
    // Gives the icon a known place before any language is applied, different from both its Spanish
    // and its English row.
    window->icon->object().position = {0, 5, 0};
    const auto speak = [](const char* language) {
        Languages::current = language;
        Languages::Load();
    };
    // The second round would reveal shifts that add up or original values that were lost in the
    // first.
    for (int time = 0; time < 2; ++time) {
        speak("Spanish");
        EXPECT_EQ(vec3(12, -4, 0), text.object().position);
        EXPECT_EQ(30, text.size);
        const std::string rows = UILanguageLayout::RowsOf(window->object());
        EXPECT_THAT(rows, HasSubstr("ReceivedTipWnd\tcontent\tSpanish\t12\t-4\t30\t"));
        // The Spanish row gives the icon a width of 200 and a height of 0. The height is reported
        // as 160, so a zero leaves that size alone.
        EXPECT_THAT(rows, HasSubstr("ReceivedTipWnd\ticon\tSpanish\t0\t8\t0\t200\t160\n"));
        for (const char* language : {"English", "French"}) { // French has no rows
            speak(language);
            EXPECT_EQ(vec3(0), text.object().position);
            EXPECT_EQ(usual, text.size);
            EXPECT_EQ(160, window->icon->rect().width);
            // French has no row for the icon, yet it is expected where the English row puts it.
            EXPECT_EQ(vec3(3, 5, 0), window->icon->object().position);
        }
    }
}
