#include "content/DailyPush.h"

#include "engine/Loop.h"
#include "engine/store/Store.h"
#include "support/StartedGame.h"

TEST_F(StartedGame, RemindersComeAtNoonAndInTheEvening) {
    const auto at = [](int day, int hour, int minute = 0) { return Calendar::At(2026, 5, day, hour, minute); };
    const struct {
        Calendar::Moment now, noon, evening;
    } cases[] = {{at(1, 11, 59), at(1, 12), at(1, 19)},
                 {at(1, 12), at(2, 12), at(1, 19)},
                 {at(1, 19, 30), at(2, 12), at(2, 19)}};
    for (auto& one : cases) {
        Start();
        const auto waiting = DailyPush::Refresh(one.now);
        EXPECT_EQ(one.noon, waiting[0].at);
        EXPECT_EQ(one.evening, waiting[1].at);
        EXPECT_NE(waiting[0].title, waiting[1].title);
        EXPECT_EQ(waiting[0].title, DailyPush::Refresh(one.now)[0].title) << "it still waits";
        EXPECT_NE(waiting[0].title, DailyPush::Refresh(one.noon)[0].title) << "the next one says something else";
    }
}
