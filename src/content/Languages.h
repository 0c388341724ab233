#pragma once
#include "core/Values.h"
#include "engine/base/Signal.h"

#include <vector>

/// The languages of the game. To change to another one:
///
///     Languages::current = "Spanish";
///     Languages::Load();
namespace Languages {

constexpr std::string_view fallback = "English";

struct Language {
    std::string name; ///< its English name, as one word
    std::string nativeName;
    std::string hello; ///< a greeting in this language
};
const std::vector<Language>& All();

/// Reads the texts in the player's language, then sends `Changed()`.
void Load();
Signal<>& Changed();

/// Returns the device's language if the game has texts in it, English otherwise.
std::string OfDevice();

STORED(std::string, current, "Language", OfDevice);

} // namespace Languages
