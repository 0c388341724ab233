/*
 * Draws the day's tasks and the gift box from the state kept by `DailyTasks`; no progress is
 * stored here. A claimed reward, a watched video or an invitation changes `DailyTasks`, whose
 * `Changed` event runs `Refresh`, and that rewrites the rows. The click handlers therefore don't
 * update the widgets themselves. `Refresh` compares the new state with what is still on the
 * screen, so that the stars and the box only react when something has really changed.
 */
#include "events/DailyTaskWnd.h"

#include "content/Festival.h"
#include "content/Languages.h"
#include "content/Localize.h"
#include "content/Share.h"
#include "core/Daily.h"
#include "core/Messages.h"
#include "core/SoundNames.h"
#include "engine/base/Random.h"
#include "engine/object/Register.h"
#include "engine/ui/Style.h"
#include "music/Sounds.h"
#include "services/EventLog.h"
#include "services/Video.h"
#include "ui/ReceivedTipWnd.h"
#include "ui/UIBaseIcon.h"

REGISTER(ShopStarsRoot)
REGISTER(TaskItem)
REGISTER(DailyTaskWnd)

void ShopStarsRoot::Shine(bool isBoxReady) {
    constexpr float secondsBetween = 0.8f;
    constexpr size_t firstStars = 3;
    const float wait = Random::Between(0.0f, 0.4f);
    // Counting modulo 3 lets the stars of the open box light up in overlapping rounds: stars 3 and
    // 6 play after `wait`, 4 and 7 come 0.8 seconds later, and 5 comes after 1.6 seconds.
    for (size_t i = isBoxReady ? firstStars : 0; i < (isBoxReady ? star.size() : firstStars); ++i)
        waiting.push_back(After(wait + secondsBetween * float(i % firstStars), [one = star[i]] { one->Play(); }));
}

void ShopStarsRoot::StopShine() {
    // Stars that are still waiting must be cancelled, or they would light up after the loop below
    // has hidden them.
    for (auto& one : std::exchange(waiting, {})) one->Cancel();
    for (auto& one : star) one->SetActive(false);
}

void TaskItem::SetData(const DailyTasks::Task& task) {
    const TaskData& row = task.row();
    const bool isDone = task.isFinished();
    rewardText->text = fmt::format("+{}", row.RewardNum);
    content->text = Localize::Text(row.Info, row.TargetCount);
    content->object().position.y = isDone ? -20 : 0;
    content->colour = Style::Colour(task.RewardReceived ? "haze" : "white");
    // The lower bound of 1 avoids a division by zero if a task has a target of 0.
    progress->value = float(task.NowCount) / float(std::max(row.TargetCount, 1));
    progressText->text = fmt::format("{}/{}", task.NowCount, row.TargetCount);
    progress->SetActive(!isDone);
    progressText->SetActive(!isDone);

    // Rewards are only given for finished tasks, so one of these five is visible at a time: a
    // finished task shows the claim button or the received mark, an unfinished one shows share,
    // video or running.
    btnClaim->SetActive(isDone && !task.RewardReceived);
    received->SetActive(task.RewardReceived);
    btnShare->SetActive(!isDone && row.Type == DailyTasks::Share);
    btnVideo->SetActive(!isDone && row.Type == DailyTasks::Video);
    running->SetActive(!isDone && row.Type != DailyTasks::Share && row.Type != DailyTasks::Video);
    // Keeps the id instead of a reference to the task, because a new day clears the list that
    // holds the tasks.
    btnClaim->Get<Button>()->onClick = [id = task.Id] {
        if (DailyTasks::Instance().Receive(id)) Sounds::Play(SoundNames::unlock);
    };
    btnShare->Get<Button>()->onClick = [] {
        EventLog::Add("xmas_click_gift_share");
        Share::Invite();
    };
    btnVideo->Get<Button>()->onClick = [this] { WatchVideo(); };
}

void TaskItem::WatchVideo() {
    EventLog::Add("xmas_click_gift_watch");
    Video::Ask(*this, RewardAdType::DailyTaskVideo, "task", {.pay = [] {}}); // DailyTasks already counts the video
}

void DailyTaskWnd::OnOpen() {
    btnClose->onClick = [this] { Close(); };
    btnGiftBox->onClick = ready->Get<Button>()->onClick = [this] { OnClickGiftBox(); };
    // The rows are created once, here. `Refresh` only fills them again.
    for (size_t i = 0; i < DailyTasks::Instance().tasks().size(); ++i) Create<TaskItem>(rows);
    // If the festival has ended by the time something changes, the window closes instead of
    // showing old tasks.
    DailyTasks::Changed.Add(*this, [this] { Festival::IsOn() ? Refresh() : Close(); });
    Languages::Changed().Add(*this, [this] { Refresh(); });
    if (!DailyTasks::Instance().isGiftBoxOpen()) shine->Shine();
    Refresh();
}

void DailyTaskWnd::Refresh() {
    const auto& day = DailyTasks::Instance();
    const auto items = rows->AllBelow<TaskItem>(true);
    for (size_t i = 0; i < std::min(items.size(), day.tasks().size()); ++i) items[i]->SetData(day.tasks()[i]);
    const bool isOver = day.isGiftBoxOpen(), isReady = day.isGiftBoxReady(), isInProgress = !isReady && !isOver;
    const int all = int(day.tasks().size());
    progressFill->value = all > 0 ? float(day.CountFinished()) / float(all) : 0;
    progressText->text = fmt::format("{}%", all > 0 ? 100 * day.CountFinished() / all : 0);
    // `ready` still has its state from the last refresh here, so this must stay above the
    // `SetActive` below. Otherwise, the five extra stars would never start.
    if (isReady && !ready->isActive()) shine->Shine(true);
    ready->SetActive(isReady);
    light->SetActive(isReady);
    progressFill->SetActive(isInProgress);
    progressText->SetActive(isInProgress);
    hint->SetActive(isInProgress);
    // `opened` also remembers the last refresh, so the box opens or closes once per change, not on
    // each refresh.
    if (isOver && !opened->isActive()) {
        shine->StopShine();
        giftBox->Open();
    } else if (!isOver && opened->isActive()) { // a new day has begun
        shine->Shine();
        giftBox->Close();
    }
    opened->SetActive(isOver);
}

/// Opens the gift box after a video, if all tasks are done.
void DailyTaskWnd::OnClickGiftBox() {
    // The handler is set whatever the state of the box, so clicks on an unfinished or opened box
    // end here.
    if (!DailyTasks::Instance().isGiftBoxReady()) return;
    EventLog::Add("xmas_click_giftbox");
    Video::Ask(*this, RewardAdType::DailyTaskOverVideo, "gift box", {.pay = [] {
        const Reward gift = DailyTasks::Instance().OpenGiftBox();
        const auto [icon, colour] = SignOf(gift.kind);
        ReceivedTipWnd::Open()->Fill(icon, colour, fmt::format("+{}", gift.amount));
        Messages::UpdateResource();
    }});
}

void DailyTaskWnd::ShowSample() {
    const bool isOver = SampleState() == "over";
    auto& day = DailyTasks::Instance();
    const int songs = SampleState().empty() ? 5 : 9;
    // The date must be set before the tasks advance, because `Advance` does nothing outside the
    // festival.
    Calendar::Set(Calendar::At(2026, 12, 10));
    Daily::CheckNewDay(); // otherwise the next frame starts the new day and clears the sample
    for (int i = 0; i < songs; ++i) day.Advance(DailyTasks::Play);
    for (int i = 0; i < (songs == 5 ? 1 : 2); ++i) day.Advance(DailyTasks::Video);
    if (songs > 5) day.Advance(DailyTasks::Share);
    // `Receive` refuses unfinished tasks, so the same ids can be tried for both the short and the
    // long sample.
    for (int id : {1, 2, 3}) day.Receive(id);
    if (!isOver) return;
    day.Receive(4);
    day.OpenGiftBox();
}
