#include "content/DailyPush.h"

#include "content/Localize.h"
#include "engine/base/Global.h"

namespace {

constexpr int hours[] = {12, 19}, choices = 3;

STORED(int, DailyPushID, "DailyPushID", 0); ///< whose turn it is
STORED(int, DailyPushContentID, "DailyPushContentID", 0);

std::string Next(Stored<int>& turn, std::string_view kind) {
    const int now = turn;
    turn = (now + 1) % choices;
    return Localize::Name(fmt::format("{}_{}", kind, now + 1));
}

} // namespace

const std::array<DailyPush::Reminder, 2>& DailyPush::Refresh(Calendar::Moment now) {
    static Global<std::array<Reminder, 2>> waiting;
    for (size_t i = 0; i < waiting->size(); ++i) {
        auto& one = (*waiting)[i];
        if (one.at > now) continue;
        one.at = Calendar::Day(now) + std::chrono::hours(hours[i]);
        if (one.at <= now) one.at += std::chrono::days(1);
        one.title = Next(DailyPushID, "reminder_title");
        one.text = Next(DailyPushContentID, "reminder_text");
    }
    return *waiting;
}
