/*
 * Checks how texts and dates are looked up in the current language. A test sets
 * Languages::current, in the start or followed by Load, and compares what Localize returns.
 * Missing keys and unknown languages must still give readable text.
 */
#include "content/Localize.h"

#include "content/Languages.h"
#include "engine/ui/Text.h"
#include "support/StartedGame.h"

namespace {

TEST_F(StartedGame, TextsFollowTheLanguageAndFallBackToEnglish) {
    ignoresWarnings = true;
    Start([] { Languages::current = "Spanish"; });
    EXPECT_EQ("Atrás", Localize::Text("back"));
    EXPECT_EQ("ATRÁS", Localize::Text("BACK")) << "a key in capitals returns capitals";
    EXPECT_EQ("no such text", Localize::Text("no_such_text"));
    auto label = SceneObject::New("label");
    std::string shown;
    // Adds one entry for each change of language, so the final text shows that the listener ran
    // once per Load. The language "Klingon" has no texts and gives the English "Level 7".
    Languages::Changed().Add(*label, [&] { shown += Localize::Text("level", 7) + "|"; });
    for (const char* language : {"ChineseSimplified", "Klingon"}) {
        Languages::current = language;
        Languages::Load();
    }
    EXPECT_EQ("7 级|Level 7|", shown);
    EXPECT_EQ("Back", Text::Translated("@back")) << "templates put @ before a key";
    EXPECT_EQ("Español", Languages::All()[1].nativeName);
}

TEST_F(StartedGame, EachLanguageWritesTheFirstOfTheMonthItsOwnWay) {
    const struct {
        // Only the first day has a form of its own in French and Portuguese; the second shows that
        // the plain number returns.
        const char *language, *first, *second;
    } cases[] = {
        {"English", "1 May", "2 May"}, {"French", "1er mai", "2 mai"}, {"Portuguese", "1º de maio", "2 de maio"}};
    Start();
    for (auto& one : cases) {
        Languages::current = one.language;
        Languages::Load();
        EXPECT_EQ(one.first, Localize::Day(Calendar::At(2026, 5, 1)));
        EXPECT_EQ(one.second, Localize::Day(Calendar::At(2026, 5, 2)));
    }
}

} // namespace
