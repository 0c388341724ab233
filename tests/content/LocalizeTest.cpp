#include "content/Localize.h"

#include "engine/ui/Text.h"
#include "support/StartedGame.h"

namespace {

TEST_F(StartedGame, TextsFollowTheLanguageAndFallBackToEnglish) {
    isDamaged = true;
    Start([] { LanguageManager::present = "Spanish"; });
    EXPECT_EQ("Atrás", Localize::Name("back"));
    EXPECT_EQ("ATRÁS", Localize::Name("BACK")) << "a key in capitals wants them";
    EXPECT_EQ("no such text", Localize::Name("no_such_text"));
    auto label = SceneObject::New("label");
    std::string shown;
    LanguageManager::OnLanguageChange().Add(*label, [&] { shown += Localize::Name("level", 7) + "|"; });
    for (const char* language : {"ChineseSimplified", "Klingon"}) {
        LanguageManager::present = language;
        LanguageManager::InitLanguage();
    }
    EXPECT_EQ("7 级|Level 7|", shown);
    EXPECT_EQ("Back", Text::Translated("@back")) << "what templates say";
    EXPECT_EQ("Español", LanguageManager::SupportedList()[1].shown);
}

TEST_F(StartedGame, TheFirstOfAMonthIsWrittenAsTheLanguageHasIt) {
    const struct {
        const char *language, *first, *second;
    } cases[] = {
        {"English", "1 May", "2 May"}, {"French", "1er mai", "2 mai"}, {"Portuguese", "1º de maio", "2 de maio"}};
    Start();
    for (auto& one : cases) {
        LanguageManager::present = one.language;
        LanguageManager::InitLanguage();
        EXPECT_EQ(one.first, Localize::Day(Calendar::At(2026, 5, 1)));
        EXPECT_EQ(one.second, Localize::Day(Calendar::At(2026, 5, 2)));
    }
}

} // namespace
