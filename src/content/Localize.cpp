/*
 * Looks up texts by key and adds those it has to make up to the same map, so a missing key is
 * logged once until `SetTexts()` replaces the map. References returned by `Text()` are valid until
 * then.
 */
#include "content/Localize.h"

#include "core/Values.h"
#include "engine/base/Letters.h"
#include "engine/base/Log.h"

#include <algorithm>

static Global<std::map<std::string, std::string, std::less<>>> texts;

void Localize::SetTexts(std::map<std::string, std::string, std::less<>> byKey) { *texts = std::move(byKey); }

const std::string& Localize::Text(std::string_view key) {
    auto found = texts->find(key);
    if (found != texts->end()) return found->second;
    // "NEW_SONG" is looked up as "new_song", then stored in capitals. A key in small letters skips
    // this step, which ends the recursion.
    if (const std::string small = Letters::Lower(key); small != key)
        return texts->emplace(key, Letters::Upper(Text(small))).first->second;
    Log::Error("Text \"{}\": missing", key);
    std::string words(key);
    std::ranges::replace(words, '_', ' ');
    return texts->emplace(key, words).first->second;
}

std::string Localize::Day(Calendar::Moment moment) {
    const std::chrono::year_month_day date(Calendar::Day(moment));
    const auto day = unsigned(date.day());
    return Text("day_of_month", day == 1 ? Text("day_first") : std::to_string(day),
                Text(fmt::format("month_{}", unsigned(date.month()))));
}

std::string Localize::Place(int number) {
    return Text(number >= 1 && number <= 3 ? fmt::format("place_{}", number) : "place_other", number);
}
