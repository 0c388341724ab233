#include "events/DailyTasks.h"

#include "content/Festival.h"
#include "content/Rewards.h"
#include "content/Share.h"
#include "core/Daily.h"
#include "data/PlayerAccount.h"
#include "engine/base/Random.h"
#include "engine/store/Records.h"
#include "engine/store/Store.h"
#include "events/FestivalGifts.h"
#include "play/GameScene.h"
#include "services/EventLog.h"
#include "services/Video.h"

namespace {

STORED(Calendar::Moment, startedAt, "LastDailyTaskCreateTime", Daily::never);
STORED(std::string, record, "DailyTasks", "");
STORED(int, giftBoxReceived, "DailyTaskChestReceived", 0);

} // namespace

void DailyTasks::Init() {
    StartDay();
    Daily::NewDay.Add(*this, [this] { StartDay(); });
    const auto countSong = [this](float playedFraction) {
        if (playedFraction >= progressThatCounts) Advance(Play);
    };
    GameScene::RunEnded.Add(*this, countSong);
    // the lantern range has no GameScene, so it doesn't send RunEnded
    Performance::StateChanged.Add(*this, [=](Performance::State now, Performance::State) {
        if (now == Performance::State::Over && !GameScene::Instance()) countSong(Performance::Instance()->progress());
    });
    Video::Watched.Add(*this, [this] { Advance(Video); });
    Share::Invited.Add(*this, [this] { Advance(Share); });
}

/// Loads the tasks. On a new day, gives the rewards that the player hasn't taken, and resets the tasks. Setting the
/// clock back doesn't make a new day.
void DailyTasks::StartDay() {
    if (!record->empty())
        today = Records::Read<std::vector<Task>>(*record, "tasks of the day").value_or(std::vector<Task>());
    auto& table = TaskTable::Instance();
    std::erase_if(today, [&](const Task& task) { return !table.Contains(task.Id); });
    const bool isNewDay = Daily::IsNewerDay(Calendar::Now(), startedAt);
    if (isNewDay)
        for (const Task& task : today) Receive(task.Id);
    FestivalGifts::ResetForNewFestival(); // after the rewards, so that old snowflakes are removed, too
    if (isNewDay) {
        today.clear();
        giftBoxReceived = 0;
        startedAt = Calendar::Now();
    }
    for (auto& row : table.Rows())
        if (!std::ranges::count(today, row.Id, &Task::Id)) today.push_back({row.Id});
    Save();
}

void DailyTasks::Save() {
    record = Records::Text(today);
    Changed();
}

int DailyTasks::CountFinished() const { return int(std::ranges::count_if(today, &Task::isFinished)); }
bool DailyTasks::isGiftBoxOpen() const { return giftBoxReceived == 1; }

bool DailyTasks::HasReward() const {
    return isGiftBoxReady() ||
           std::ranges::any_of(today, [](const Task& task) { return task.isFinished() && !task.RewardReceived; });
}

void DailyTasks::Advance(Type type) {
    if (!Festival::IsOn()) return;
    for (Task& task : today)
        if (task.row().Type == type && !task.isFinished()) ++task.NowCount;
    Save();
}

bool DailyTasks::Receive(int id) {
    const auto task = std::ranges::find(today, id, &Task::Id);
    if (task == today.end() || !task->isFinished() || std::exchange(task->RewardReceived, true)) return false;
    Save();
    // `Rewards::Give` would refuse snowflakes from the last day, which arrive when the festival is already over
    PlayerAccount::snowflakes += task->row().RewardNum;
    Store::Flush();
    constexpr std::pair<Type, const char*> events[] = {
        {Share, "xmas_finish_share"}, {Play, "xmas_finish_3songs"}, {Video, "xmas_finish_5videos"}};
    for (auto [type, event] : events)
        if (type == task->row().Type) EventLog::Add(event);
    return true;
}

/// Gives a random gift. Outside the festival, it is never snowflakes.
Reward DailyTasks::OpenGiftBox() {
    constexpr Reward gifts[] = {{Reward::Diamonds, 50}, {Reward::ReviveCoins, 3}, {Reward::Snowflakes, 10}};
    if (areAllFinished()) giftBoxReceived = 1; // after midnight, the new day's box stays closed
    const Reward gift = gifts[Random::Index(Festival::IsOn() ? 3 : 2)];
    Rewards::Give(gift);
    Changed();
    return gift;
}
