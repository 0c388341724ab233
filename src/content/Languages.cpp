/*
 * Fills the list of languages and the texts from one table. Column 0 holds the keys and each
 * further column a language, with its name, native name and greeting in rows 0 to 2. `Load()`
 * hands the finished texts to `Localize`, then updates what depends on them. Until it has run, the
 * list is empty and `OfDevice()` returns English.
 */
#include "content/Languages.h"

#include "content/Localize.h"
#include "data/TableParser.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/ui/Text.h"

#include <algorithm>

namespace {

constexpr std::string_view tableName = "texts";

Global<std::vector<Languages::Language>> languages;
Global<Signal<>> changed;

/// Returns the column of a language, or that of English.
int ColumnOf(const TableParser::Grid& table, std::string_view language) {
    for (int column = 1; column < table.Width(); ++column)
        if (table.At(column, 0) == language) return column;
    // Relies on English being the first language in the table.
    return 1;
}

} // namespace

const std::vector<Languages::Language>& Languages::All() { return *languages; }
Signal<>& Languages::Changed() { return *changed; }

std::string Languages::OfDevice() {
    std::string language = Device::Language();
    if (language == "Chinese") language = "ChineseSimplified";
    return std::ranges::count(*languages, language, &Language::name) ? language : std::string(fallback);
}

void Languages::Load() {
    Text::TranslateWith([](std::string_view key) -> const std::string& { return Localize::Text(key); });
    languages->clear();
    // If the table can't be read, the texts stay empty, and `Localize` makes words from the keys.
    Localize::SetTexts({});
    const auto table = TableParser::ParseTable(tableName);
    if (!table) return;
    for (int column = 1; column < table->Width(); ++column)
        languages->emplace_back(std::string(table->At(column, 0)), std::string(table->At(column, 1)),
                                std::string(table->At(column, 2)));
    const int own = ColumnOf(*table, *current), english = ColumnOf(*table, fallback);
    if (table->At(own, 0) != *current)
        Log::Warning("Language {}: the game has no texts in it, using English", *current);
    std::map<std::string, std::string, std::less<>> texts;
    for (int row = 1; row < table->Height(); ++row) {
        auto text = table->At(own, row);
        if (text.empty()) text = table->At(english, row);
        // If two rows have the same key, the first one wins.
        if (!texts.try_emplace(std::string(table->At(0, row)), text).second)
            Log::Error("Table {}: duplicate key {}", tableName, table->At(0, row));
    }
    Localize::SetTexts(std::move(texts));
    // These three settings are texts of the new language themselves, so they must follow
    // `SetTexts`.
    TextLayout::SetLanguage(Localize::Text("language_code"));
    Numbers::SetSeparatorsFrom(Localize::Text("language_numbers"));
    Numbers::SetUnitsFrom(Localize::Text("language_units"));
    (*changed)();
}
