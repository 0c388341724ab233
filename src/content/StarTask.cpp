/*
 * Rewards players for reaching star totals and tells them what comes next. The first three tasks
 * have their own texts and rewards; after them, the hints pass on to the balls of `StarBall`.
 * Tasks count from 0 in the code but from 1 in the texts and the log.
 */
#include "content/StarTask.h"

#include "content/Localize.h"
#include "content/Songs.h"
#include "content/StarBall.h"
#include "core/Counters.h"
#include "core/Messages.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "data/RemoteDataTable.h"
#include "data/WeaponTable.h"
#include "services/EventLog.h"

#include <fmt/format.h>

bool StarTask::HasRewards() { return PlayerAccount::StarTask() < 3 || StarBall::Goal(); }

int StarTask::StarsFor(int id) {
    const auto& needed = RemoteDataTable::Instance().starsPerTask;
    // Any other id, or a list without a second task, gives 0.
    return id == ball && needed.size() > 1 ? needed[1] : 0; // the ball is the reward of the second task
}

void StarTask::ShowNext() {
    const int task = PlayerAccount::StarTask();
    // An id below 0 means that the last song was the player's own, so the hint gets an extra line.
    const std::string note = Songs::lastPlayed < 0 ? "\n" + Localize::Text("own_song_stars") : "";
    if (task < 3) {
        const int stars = RemoteDataTable::Instance().StarsForCurrentTask();
        const auto reward = Localize::Text(fmt::format("star_task_{}", task + 1));
        Windows::HintBoxWnd.Open(Localize::Text("star_task", stars) + "\n" + reward + note);
    } else if (StarBall::IsEarned()) {
        Windows::SketchRateWnd.Open();
    } else if (StarBall::Goal()) {
        Windows::HintBoxWnd.Open(Localize::Text("star_task_ball", StarBall::StarsToGo()) + note);
    }
}

void StarTask::GiveEarned() {
    auto& needed = RemoteDataTable::Instance().starsPerTask;
    // One call can complete several tasks: if they need 10, 30 and 60 stars, a player with 35
    // stars and no task done gets the first two. Starting at the current task keeps earlier
    // rewards from being given again.
    for (int task = PlayerAccount::StarTask(); task < int(needed.size()); ++task) {
        if (PlayerAccount::stars < needed[size_t(task)]) continue;
        PlayerAccount::starTasksDone = task + 1;
        EventLog::AddPlain("star_task", {{"task", task + 1}});
        if (task == 1) {
            if (auto* reward = WeaponTable::Instance().Find(StarTask::ball)) reward->SetUnlocked();
            Messages::UpdateShop();
        } else if (task == 2) {
            Counters::worldTurn = Counters::prizeWorld;
        }
        // Tasks after the third are still recorded and logged, but show no hint.
        if (task < 3) Windows::HintBoxWnd.Open(Localize::Text(fmt::format("star_task_{}_done", task + 1)));
    }
}
