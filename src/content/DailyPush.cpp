#include "content/DailyPush.h"

#include "content/DailySongs.h"
#include "content/Localize.h"
#include "core/Switches.h"

namespace {

constexpr int hours[] = {12, 19}, textCount = 3;
constexpr const char* names[] = {"songroad-noon", "songroad-evening"};

STORED(int, titleTurn, "DailyPushID", 0); ///< index of the next title
STORED(int, textTurn, "DailyPushContentID", 0);
STORED(bool, areScheduled, "RemindersAreSet", false); ///< saved, so that they can be cancelled after a restart

std::string NextText(Stored<int>& turn, std::string_view kind) {
    const int now = turn;
    turn = (now + 1) % textCount;
    return Localize::Text(fmt::format("{}_{}", kind, now + 1));
}

} // namespace

const std::array<Reminders::Reminder, 2>& DailyPush::Refresh(Calendar::Moment now) {
    static Global<std::array<Reminders::Reminder, 2>> waiting;
    for (size_t i = 0; i < waiting->size(); ++i) {
        auto& one = (*waiting)[i];
        // a reminder more than a day ahead means that the clock was set back
        if (one.at > now && one.at <= now + std::chrono::days(1)) continue;
        one.at = Calendar::Day(now) + std::chrono::hours(hours[i]);
        if (one.at <= now) one.at += std::chrono::days(1);
        one.title = NextText(titleTurn, "reminder_title");
        // the first text mentions two free songs, so skip it if there are fewer
        if (textTurn == 0 && DailySongs::Today().size() < 2) textTurn = 1;
        one.text = NextText(textTurn, "reminder_text");
        one.program = "Songroad";
        one.icon = Files::Assets("backdrops/songroad.png");
    }
    return *waiting;
}

void DailyPush::Begin() {
    if (!Switches::Now().DailyPush || areScheduled) return;
    areScheduled = true;
    const auto& waiting = Refresh(Calendar::Now());
    for (size_t i = 0; i < waiting.size(); ++i) Reminders::Schedule(names[i], waiting[i]);
}

void DailyPush::End() {
    if (!areScheduled) return;
    areScheduled = false;
    for (const char* name : names) Reminders::Cancel(name);
}
