/*
 * Keeps the panel of the current star task in step with the account. Refresh reads the task, the
 * stars and the goal afresh each time, so resource messages and both followed values can simply
 * call it in any order.
 */
#include "home/StarTaskPlane.h"

#include "content/StarTask.h"
#include "core/Messages.h"
#include "data/PlayerAccount.h"
#include "data/RemoteDataTable.h"
#include "engine/object/Register.h"
#include "engine/ui/Touch.h"

#include <fmt/format.h>

#include <algorithm>

REGISTER(StarTaskPlane)

void StarTaskPlane::OnCreate() {
    object().GetOrAdd<Touch>().onClick = [](const Pointer&) { StarTask::ShowNext(); };
    Messages::UpdateResource.Add(*this, [this] { Refresh(); });
    for (auto* value : {&PlayerAccount::stars, &PlayerAccount::starTasksDone})
        value->Follow(*this, [this](int) { Refresh(); });
}

void StarTaskPlane::Refresh() {
    const int task = PlayerAccount::StarTask(), needed = RemoteDataTable::Instance().StarsForCurrentTask();
    // Hiding comes before the return, so a finished list leaves no old panel behind. Task 3 and
    // above would reach past the three names and pictures.
    SetActive(task < 3 && needed > 0);
    if (task >= 3) return;
    constexpr const char* names[] = {"@star_task_1_name", "@ball_4013", "@star_task_3_name"};
    const Ref<SceneObject> pictures[] = {taskPicture1, taskPicture2, taskPicture3};
    for (int i = 0; i < 3; ++i) pictures[i]->SetActive(i == task);
    nameText->text = names[task];
    starsText->text = fmt::format("{}/{}", *PlayerAccount::stars, needed);
    // With 30 of 40 stars the bar stands at 0.75; surplus stars stop at 1, and a goal of 0 is
    // never divided by.
    starsFill->value = needed > 0 ? std::min(float(PlayerAccount::stars) / float(needed), 1.0f) : 0;
}
