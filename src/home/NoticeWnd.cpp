/*
 * Picks one timed notice that is current and not yet shown, and displays it in a box. `Next` makes
 * that choice for both `IsDue` and `OnOpen`, so the box has something to show whenever `IsDue` has
 * just returned true. `OnOpen` records the notice before it shows it, so the next call of `Next`
 * moves on to another one.
 */
#include "home/NoticeWnd.h"

#include "content/ContentServer.h"
#include "content/Covers.h"
#include "core/StoredList.h"
#include "data/RecordData.h"
#include "engine/object/Register.h"
#include "engine/time/Calendar.h"

REGISTER(NoticeWnd)

namespace {

StoredList shownOnce("ToldNotices");
std::string DayKey(const TimedNoticeData& notice) { return fmt::format("notice {}", notice.id); }

std::optional<Calendar::Moment> MomentOf(const std::string& cell) {
    const auto milliseconds = Numbers::Read<int64_t>(cell);
    return milliseconds ? Calendar::FromMilliseconds(*milliseconds) : Calendar::Read(cell);
}

// The start counts, the end doesn't. An empty optional compares as less than any moment: a missing
// end makes `now < end` false, but a missing start would pass `start <= now`, so it is tested
// separately.
bool IsNow(const TimedNoticeData& notice) {
    const auto start = MomentOf(notice.startTime), end = MomentOf(notice.endTime), now = std::optional(Calendar::Now());
    return start && start <= now && now < end;
}

bool WasShown(const TimedNoticeData& notice) {
    return notice.type == TimedNoticeData::Daily ? RecordData::GetTodaysInt(DayKey(notice)) == 1
                                                 : std::ranges::count(*shownOnce, notice.id) > 0;
}

void RememberShown(const TimedNoticeData& notice) {
    if (notice.type == TimedNoticeData::Daily) return RecordData::SetTodaysInt(DayKey(notice), 1);
    auto all = *shownOnce;
    all.push_back(notice.id);
    shownOnce = all;
}

const TimedNoticeData* Next() {
    const auto due = NoticeTable::Instance().All([](auto& notice) { return IsNow(notice) && !WasShown(notice); });
    // Of several notices that are due, the one with the lowest index wins. The others wait for
    // later calls.
    const auto first = std::ranges::min_element(due, {}, &TimedNoticeData::index);
    return first == due.end() ? nullptr : *first;
}

} // namespace

bool NoticeWnd::IsDue() { return Next() != nullptr; }

void NoticeWnd::OnOpen() {
    btnOk->onClick = [this] { Close(); };
    if (const auto* notice = Next()) {
        RememberShown(*notice);
        Show(*notice);
    }
}

void NoticeWnd::Show(const TimedNoticeData& notice) {
    picture->object().position = {notice.posX, notice.posY, 0};
    // Runs now and again whenever a file arrives, in case the picture wasn't there yet. The name
    // is copied, because the handler outlives this call.
    const auto showPicture = [this, name = notice.imgNameStr] { picture->sprite = Covers::Get(name); };
    showPicture();
    ContentServer::FileArrived.Add(*this, showPicture);
    content->text = "@" + notice.txtContentStr;
}

void NoticeWnd::ShowSample() { Show({.imgNameStr = "sledge", .txtContentStr = "festival_begins_info"}); }
