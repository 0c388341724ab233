#include "home/NoticeWnd.h"

#include "support/StartedGame.h"

namespace {

using Notices = StartedGame;

TEST_F(Notices, AreToldWhileTheirTimeLasts) {
    const auto evening = Calendar::At(2026, 12, 24, 18);
    Start([=] { Calendar::Set(evening); });
    const auto seconds = (evening - Calendar::Offset()).time_since_epoch().count();
    NoticeTable::Instance().GetAllItem() = {
        {.id = 1, .startTime = "2026-12-01", .endTime = "2026-12-24 18:00:00", .txtContentStr = "ok"},
        {.id = 2, .startTime = "2026-12-25", .endTime = "2026-12-26", .txtContentStr = "play", .index = 1},
        {.id = 3, .startTime = "soon", .endTime = "2027-01-01", .txtContentStr = "ok"},
        {.id = 4,
         .startTime = std::to_string(seconds * 1000),
         .endTime = "2026-12-31",
         .type = TimedNoticeData::Daily,
         .txtContentStr = "back",
         .index = 2},
    };
    const std::pair<std::chrono::hours, const char*> cases[] = {
        {std::chrono::hours(0), "@back"}, {std::chrono::hours(1), ""},       {std::chrono::hours(6), "@play"},
        {std::chrono::hours(7), "@back"}, {std::chrono::hours(8), ""},       {std::chrono::hours(30), "@back"},
        {std::chrono::hours(31), ""},     {std::chrono::hours(24 * 30), ""},
    };
    for (auto& [later, told] : cases) {
        Calendar::Set(evening + later);
        EXPECT_EQ(*told != 0, NoticeWnd::IsDue()) << later.count();
        if (!NoticeWnd::IsDue()) continue;
        EXPECT_EQ(told, NoticeWnd::Open()->content->text) << later.count();
        NoticeWnd::Instance()->btnOk->Click();
    }
}

} // namespace
