/*
 * Serves a table of notices, moves the clock on from the evening of 24 December 2026, and checks
 * at each moment whether a notice is due and which text it shows.
 */
#include "home/NoticeWnd.h"

#include "support/StartedGame.h"

namespace {

using Notices = StartedGame;

TEST_F(Notices, OpenBetweenTheirDates) {
    const auto evening = Calendar::At(2026, 12, 24, 18);
    // Row 4 gives its start as a number: UTC seconds, made into milliseconds by the 000 in the
    // table.
    const auto seconds = (evening - Calendar::UtcOffset()).time_since_epoch().count();
    const std::string served = fmt::format("Notices\nid\tstartTime\tendTime\ttype\ttxtContentStr\tindex\n"
                                           "1\t2026-12-01\t2026-12-24 18:00:00\tOnce\tok\t0\n"
                                           "2\t2026-12-25\t2026-12-26\tOnce\tplay\t1\n"
                                           "3\tsoon\t2027-01-01\tOnce\tok\t0\n"
                                           "4\t{}000\t2026-12-31\tDaily\tback\t2\n",
                                           seconds);
    Start([&] {
        Calendar::Set(evening);
        Files::Write(Files::Cache("content/files/tables/notices.txt"), served);
    });
    // Row 1 ends at the very moment the test begins, and the start of row 3 is no date, so neither
    // opens. Six hours later it is midnight and row 2 comes before row 4. Row 4 returns on each
    // new day, at 7 and 30 hours, until its end.
    const std::pair<std::chrono::hours, const char*> cases[] = {
        {std::chrono::hours(0), "@back"}, {std::chrono::hours(1), ""},       {std::chrono::hours(6), "@play"},
        {std::chrono::hours(7), "@back"}, {std::chrono::hours(8), ""},       {std::chrono::hours(30), "@back"},
        {std::chrono::hours(31), ""},     {std::chrono::hours(24 * 30), ""},
    };
    for (auto& [later, expected] : cases) {
        Calendar::Set(evening + later);
        EXPECT_EQ(*expected != 0, NoticeWnd::IsDue()) << later.count();
        if (!NoticeWnd::IsDue()) continue;
        EXPECT_EQ(expected, NoticeWnd::Open()->content->text) << later.count();
        NoticeWnd::Instance()->btnOk->Click();
    }
}

} // namespace
