/*
 * Handles a request for a reward from the click to its answer. ShowRewardAd checks the cooldown,
 * logs the click and opens the window with a shared RewardRequest, which then calls either the
 * source or the failure callback.
 */
#include "services/RewardAd.h"

#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "data/RemoteDataTable.h"
#include "engine/time/Time.h"
#include "services/AnalyticHelper.h"

static Global<std::optional<double>> lastTime;

RewardRequest::RewardRequest(RewardAdType type, IAdRewarded& source, Failed failed)
    : type(type), source(&source), failed(std::move(failed)) {}

void RewardRequest::Reward() {
    // Dropped first, so that the Fail in the destructor finds nothing to call after a reward.
    failed = nullptr;
    if (auto asker = std::exchange(source, {})) asker->OnAdRewarded();
}

void RewardRequest::Fail(std::string_view reason) {
    source = {};
    // Emptied before the call, so a second Fail, such as the one in the destructor, does nothing.
    if (auto tell = std::exchange(failed, nullptr)) tell(reason);
}

bool GameFlowManager::CheckRewardedTime(float seconds) { return !*lastTime || Time::real - **lastTime >= seconds; }

void GameFlowManager::ShowRewardAd(RewardAdType type, RewardRequest::Failed failed, IAdRewarded& source,
                                   std::string_view place) {
    auto request = std::make_shared<RewardRequest>(type, source, std::move(failed));
    // A refused request returns before lastTime is set, so asking too early doesn't prolong the
    // wait.
    if (!CheckRewardedTime(float(RemoteDataTable::Instance().RewardedCooldown()))) return request->Fail("video_failed");
    *lastTime = Time::real;
    AnalyticHelper::SendEvent("adv_button_click", {{"place", std::string(place)}});
    int count = ++PlayerAccount::RewardedShowCount;
    if (count == 1 || count == 2 || count == 4 || count == 6 || count == 10)
        AnalyticHelper::SendEvent(fmt::format("adv_show_{}", count));
    if (!Windows::Open("RewardBreakWnd", request)) request->Fail("video_failed");
}
