#pragma once
#include "engine/base/Format.h"
#include "engine/time/Calendar.h"

#include <map>

/// The game's texts in the player's language (assets/texts).
///
///     title->text = Localize::Text("song_unlocked");
///     level->text = Localize::Text("level", 7);           // fills {0}
namespace Localize {

/// Returns the text in English if the player's language lacks it. A key in capitals returns the text in capitals. An
/// unknown key becomes a few readable words.
const std::string& Text(std::string_view key);

template <class... Values>
std::string Text(std::string_view key, const Values&... values) {
    return Format(Text(key), values...);
}

/// Returns the day and the month: "3 November".
std::string Day(Calendar::Moment moment);
/// Returns a place in a short list: "1st", "2nd". Only for numbers up to 20.
std::string Place(int number);

/// Replaces all texts. Called by `Languages`.
void SetTexts(std::map<std::string, std::string, std::less<>> byKey);

} // namespace Localize
