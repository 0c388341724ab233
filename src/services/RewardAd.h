#pragma once
#include "core/Values.h"
#include "engine/base/Function.h"
#include "engine/base/Living.h"

#include <string_view>

enum class RewardAdType {
    NONE,
    UnlockSong,
    UnlockEquip,
    Continue,
    DoubleReward,
    ShowInts,
    DailyTaskVideo,
    DailyTaskOverVideo,
    FreeDiamonds,
    FreeReviveCoin,
    TryPlayGame,
    RewardGetAll
};

/// Who offers something for a short break.
struct IAdRewarded {
    virtual void OnAdRewarded() = 0;

protected:
    ~IAdRewarded() = default;
};

/// A break that somebody has asked for. It answers exactly once: who lets go of it unanswered has failed it.
class RewardRequest {
public:
    /// The reason is the key of a text: "video_failed", or "video_closed" for who has not waited.
    using Failed = Function<void(std::string_view reason)>;
    RewardRequest(RewardAdType type, IAdRewarded& source, Failed failed);
    ~RewardRequest() { Fail("video_failed"); }

    const RewardAdType type;
    void Reward();
    void Fail(std::string_view reason);

private:
    Keep<IAdRewarded> source;
    Failed failed;
};

namespace GameFlowManager {

/// What the asker is about to give; it reads this when the reward comes.
inline Value<int> adRewardType{0};

/// Opens `RewardBreakWnd` with a std::shared_ptr<RewardRequest>. The place is for the event log.
void ShowRewardAd(RewardAdType type, RewardRequest::Failed failed, IAdRewarded& source, std::string_view place);
/// Whether the last one is long enough ago.
bool CheckRewardedTime(float seconds);

} // namespace GameFlowManager
