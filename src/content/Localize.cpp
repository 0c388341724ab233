#include "content/Localize.h"

#include "data/TableParser.h"
#include "engine/base/Letters.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/ui/Text.h"

#include <algorithm>
#include <map>

namespace {

struct Texts {
    std::map<std::string, std::string, std::less<>> byKey;
    std::vector<LanguageManager::Language> languages;
    Signal<> changed;
};
Global<Texts> texts;

/// The column of a language, or that of English.
int ColumnOf(const TableParser::Grid& table, std::string_view language) {
    for (int column = 1; column < table.Width(); ++column)
        if (table.At(column, 0) == language) return column;
    return 1;
}

} // namespace

const std::string& Localize::Name(std::string_view key) {
    auto found = texts->byKey.find(key);
    if (found != texts->byKey.end()) return found->second;
    if (const std::string small = Letters::Lower(key); small != key)
        return texts->byKey.emplace(key, Letters::Upper(Name(small))).first->second;
    Log::Error("No text \"{}\"", key);
    std::string words(key);
    std::ranges::replace(words, '_', ' ');
    return texts->byKey.emplace(key, words).first->second;
}

std::string Localize::Day(Calendar::Moment moment) {
    const std::chrono::year_month_day date(Calendar::Day(moment));
    const auto day = unsigned(date.day());
    return Name("day_of_month", day == 1 ? Name("day_first") : std::to_string(day),
                Name(fmt::format("month_{}", unsigned(date.month()))));
}

std::string Localize::Place(int number) {
    return Name(number >= 1 && number <= 3 ? fmt::format("place_{}", number) : "place_other", number);
}

const std::vector<LanguageManager::Language>& LanguageManager::SupportedList() { return texts->languages; }
Signal<>& LanguageManager::OnLanguageChange() { return texts->changed; }

std::string LanguageManager::UsualLanguage() {
    std::string language = Device::Language();
    if (language == "Chinese") language = "ChineseSimplified";
    bool known = std::ranges::count(texts->languages, language, &Language::name);
    return known ? language : std::string(defaultLanguage);
}

void LanguageManager::InitLanguage() {
    Text::TranslateWith([](std::string_view key) -> const std::string& { return Localize::Name(key); });
    texts->byKey.clear();
    texts->languages.clear();
    auto table = TableParser::ParseTable(TableName);
    if (!table) return;
    for (int column = 1; column < table->Width(); ++column)
        texts->languages.emplace_back(std::string(table->At(column, 0)), std::string(table->At(column, 1)),
                                      std::string(table->At(column, 2)));
    int own = ColumnOf(*table, *LanguageManager::present), english = ColumnOf(*table, defaultLanguage);
    if (table->At(own, 0) != *LanguageManager::present) Log::Warning("No texts in {}", *LanguageManager::present);
    for (int row = 1; row < table->Height(); ++row) {
        std::string key(table->At(0, row));
        auto text = table->At(own, row);
        if (text.empty()) text = table->At(english, row);
        if (!texts->byKey.try_emplace(key, text).second) Log::Error("Table {}: {} stands there twice", TableName, key);
    }
    Writing::ReadIn(Localize::Name("language_code"));
    Numbers::WriteLike(Localize::Name("language_numbers"));
    Numbers::ShortenWith(Localize::Name("language_units"));
    texts->changed();
}
