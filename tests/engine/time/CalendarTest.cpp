/*
 * Checks how moments are turned into text and back, how days are counted, how time zones apply and
 * how lengths of time are written.
 */
#include "engine/time/Calendar.h"

#include "support/Variable.h"

#include <gtest/gtest.h>

TEST(Calendar, ReadsBackWhatItWrote) {
    auto moment = Calendar::At(2028, 2, 29, 23, 59, 7);
    EXPECT_EQ("2028-02-29 23:59:07", Calendar::Text(moment));
    EXPECT_EQ(moment, Calendar::Read(Calendar::Text(moment)));
    EXPECT_EQ(Calendar::At(2028, 2, 29), Calendar::Read(Calendar::DayText(moment)));
    // In order: no text, a 29 February outside a leap year, month 13, hour 24, the wrong
    // separators and a trailing space.
    for (const char* broken : {"", "2027-02-29", "2027-13-01", "2027-01-01 24:00:00", "1/2/2027", "2027-01-01 "})
        EXPECT_FALSE(Calendar::Read(broken)) << broken;
}

TEST(Calendar, KnowsTheDayOfTheYearAndWeek) {
    auto evening = Calendar::At(2028, 12, 31, 23, 59, 59);
    auto midnight = evening + std::chrono::seconds(1);
    EXPECT_EQ(std::chrono::days(1), Calendar::Day(midnight) - Calendar::Day(evening));
    EXPECT_EQ(366, Calendar::DayOfYear(evening));
    EXPECT_EQ(1, Calendar::DayOfYear(midnight));
    EXPECT_EQ(0, Calendar::Weekday(evening)); // Sunday
}

TEST(Calendar, ConvertsServerTimestampsToLocalTime) {
    // The stamp below is 23:30:00 UTC on 24 December 2026 plus 999 ms, which are dropped. In TZ
    // strings the sign is reversed, so -5:30 is ahead of UTC and gives 5:00 on the next day.
    const std::pair<const char*, Calendar::Moment> cases[] = {{"UTC0", Calendar::At(2026, 12, 24, 23, 30)},
                                                              {"<+0530>-5:30", Calendar::At(2026, 12, 25, 5)}};
    for (auto& [zone, moment] : cases) {
        const Variable clock("TZ", zone);
        EXPECT_EQ(moment, Calendar::FromMilliseconds(1'798'155'000'999)) << zone;
    }
}

TEST(Calendar, FormatsDurations) {
    // Negative lengths count as zero, and hours run past a day: 100,000 s = 27 h + 46 min + 40 s.
    const std::pair<int, const char*> cases[] = {{-5, "0:00"},      {7, "0:07"},          {1799, "29:59"},
                                                 {3600, "1:00:00"}, {53'999, "14:59:59"}, {100'000, "27:46:40"}};
    for (auto& [seconds, text] : cases) EXPECT_EQ(text, Calendar::LengthText(std::chrono::seconds(seconds)));
}
