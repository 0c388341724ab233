#include "content/Festival.h"

#include "content/BestRuns.h"
#include "content/Languages.h"
#include "core/Switches.h"
#include "data/PlayerAccount.h"
#include "data/SongTable.h"

static constexpr std::chrono::days length{20}, resultDays{7};

/// Returns the end from the switch, such as "2026_12_26_23_59_59", or the end of 26 December.
Calendar::Moment Festival::End() {
    std::string text = Switches::Now().Xmas_Over_Time;
    for (char mark : std::string_view("-- ::"))
        if (size_t at = text.find('_'); at != text.npos) text[at] = mark;
    // in early January, last year's festival still counts
    const std::chrono::year_month_day day(Calendar::Day(Calendar::Now() - resultDays));
    return Calendar::Read(text).value_or(Calendar::At(int(day.year()), 12, 26) + std::chrono::days(1) -
                                         std::chrono::seconds(1));
}

Calendar::Moment Festival::Begin() { return Calendar::Day(End()) - length; }
Calendar::Moment Festival::BestRunsEnd() { return End() + resultDays; }

bool Festival::IsOn() {
    const auto now = Calendar::Now();
    return IsCelebrated() && now >= Begin() && now <= End();
}

bool Festival::IsNew() { return std::chrono::abs(Begin() - *lastFestival) > std::chrono::days(180); }

bool Festival::ShowsHeader() {
    const auto now = Calendar::Now();
    const bool isResultWeek = IsCelebrated() && now > End() && now <= BestRunsEnd();
    // without a saved date, the snowflakes may be from this festival
    const bool isFromThisFestival = lastFestival == Daily::never || !IsNew();
    const bool hasSnowflakes = PlayerAccount::snowflakes > 0 && isFromThisFestival;
    return IsOn() || (isResultWeek && (hasSnowflakes || !BestRuns::OfFestival().empty()));
}

bool Festival::IsCelebrated() {
    return *Languages::current != "Arabic" && SongTable::Instance().TableName() != "songs-arabic";
}
