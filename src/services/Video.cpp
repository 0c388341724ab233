/*
 * Takes a request for a video from the asker to its answer. Ask turns down a second video, checks
 * the cooldown, logs the request and passes it to AdsManager, or to ShowOwn if there is no
 * network. Whoever shows the video calls Reward or Fail on the request, and wasAnswered makes sure
 * that only the first call counts.
 */
#include "services/Video.h"

#include "core/Event.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "data/RecordData.h"
#include "data/RemoteDataTable.h"
#include "engine/time/TimeGate.h"
#include "services/AdsManager.h"
#include "services/EventLog.h"

#include <fmt/format.h>

static Global<TimeGate> cooldown;
// Weak, so that this doesn't keep a request alive: its destructor has to run once nobody holds it,
// to report the failure.
static Global<std::weak_ptr<Video::Request>> running;

void Video::Request::Log(bool wasWatched) const {
    EventLog::Add("track_ad_show_end",
                  {{"type", std::string(Names::Of(type))}, {"place", place}, {"completed", wasWatched}});
}

void Video::Request::Reward() {
    if (std::exchange(wasAnswered, true)) return;
    Log(true);
    Guard(*this, "pay", [&] { answer.pay(); });
    if (hasReward()) {
        EventLog::Add("adv_show_success",
                      {{"place", place}, {"today", RecordData::CountToday("DailyRewardShowCount")}});
        Watched();
    }
    // The payment above doesn't depend on the asker, but this step does: if the window has gone,
    // the player still gets the reward and only the follow-up is left out.
    if (asker.isAlive() && answer.then) answer.then();
}

void Video::Request::Fail(std::string_view reason) {
    // The exchange comes first, so the request counts as answered even if the asker has gone and
    // nobody is told.
    if (std::exchange(wasAnswered, true) || !asker.isAlive()) return;
    Log(false);
    if (answer.failed) return answer.failed(reason);
    Windows::HintBoxWnd.Open(fmt::format("@{}", reason));
}

std::shared_ptr<Video::Request> Video::Running() {
    auto last = running->lock();
    return last && !last->isAnswered() ? last : nullptr;
}

// Sets running itself, because HouseAds comes here with a request that hasn't been through Ask.
void Video::ShowOwn(const std::shared_ptr<Request>& request) {
    *running = request;
    if (!Windows::RewardBreakWnd.Open(request)) return request->Fail("video_failed");
    if (!request->hasReward()) return; // only HouseAds asks for videos without a reward, and AdsManager logs them
    for (auto* event : {"adv_show_open", "adv_show_call"}) EventLog::Add(event, {{"place", request->place}});
}

bool Video::Ask(const Living& asker, RewardAdType type, std::string_view place, Answer answer) {
    if (Running()) return false;
    auto request = std::make_shared<Request>(type, place, asker, std::move(answer));
    if (!cooldown->Open(RemoteDataTable::Instance().Number(RemoteDataTable::SecondsBetweenVideos))) {
        request->Fail("video_failed");
        // True although the video failed: the request was accepted and has had its answer. False
        // is only for a video that is still running.
        return true;
    }
    *running = request;
    for (auto* event : {"adv_button_click", "adv_request"}) EventLog::Add(event, {{"place", request->place}});
    EventLog::AddMilestone("adv_show", ++PlayerAccount::videosRequested, {1, 2, 4, 6, 10});
    if (AdsManager::Exists()) {
        AdsManager::Instance().Show(request);
    } else {
        EventLog::Add("adv_request_success", {{"place", request->place}});
        ShowOwn(request);
    }
    return true;
}
