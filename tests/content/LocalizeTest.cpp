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

} // namespace
