#pragma once
#include "core/Values.h"
#include "engine/base/Format.h"
#include "engine/base/Signal.h"

#include <vector>

/// The game's texts in the player's language (assets/texts).
///
///     title->text = Localize::Name("song_unlocked");
///     level->text = Localize::Name("level", 7);           // fills {0}
namespace Localize {

/// What is missing in a language is said in English; an unknown key reads as a few words.
const std::string& Name(std::string_view key);

template <class... Values>
std::string Name(std::string_view key, const Values&... values) {
    return Format(Name(key), values...);
}

/// A day of the calendar: "3 November".
std::string Day(Calendar::Moment moment);
/// A place in a short list: "1st", "2nd". Lists end at 20.
std::string Place(int number);

} // namespace Localize

/// Knows the languages and changes them:
///
///     LanguageManager::present = "Spanish";
///     LanguageManager::InitLanguage();
namespace LanguageManager {

constexpr std::string_view TableName = "texts";
constexpr std::string_view defaultLanguage = "English";

struct Language {
    std::string name;  ///< one English word
    std::string shown; ///< in its own letters
    std::string hello; ///< the same
};
const std::vector<Language>& SupportedList();

/// Reads the texts in the player's language and tells everybody who shows some.
void InitLanguage();
Signal<>& OnLanguageChange();

/// That of the device, if there are texts in it.
std::string UsualLanguage();

STORED(std::string, present, "Language", UsualLanguage);

} // namespace LanguageManager
