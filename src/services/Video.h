#pragma once
#include "core/Event.h"
#include "engine/base/Function.h"
#include "engine/base/Living.h"

#include <memory>
#include <string>
#include <string_view>

/// Why a player watches a video. NONE and ShowInts have no reward and aren't counted.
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

/// Short videos that players watch for a reward. They advertise the game's own songs and balls:
///
///     Video::Ask(*this, RewardAdType::UnlockSong, "song card",
///                {.pay = [id] { Rewards::Give({.kind = Reward::Song, .id = id}); }, // even if *this has ended
///                 .then = [this] { Enter(); }});                                    // only if *this still exists
///
/// On a phone, an advertising network can provide the videos: AdsManager.h.
namespace Video {

struct Answer {
    Function<void()> pay;
    Function<void()> then = {};
    /// Runs if there is no reward. The reason is the key of a text: "video_failed", or "video_closed" if the player
    /// left early. By default, a hint shows the reason.
    Function<void(std::string_view reason)> failed = {};
};

/// Reports that the player watched a video to its end.
inline Event<> Watched;

/// Shows a video, or fails if the last one was too recent. Returns false and does nothing if another one is running.
/// `place` is for the event log.
bool Ask(const Living& asker, RewardAdType type, std::string_view place, Answer answer);

class Request;
/// Returns the running video, or nullptr. The game's own interstitials count as videos.
std::shared_ptr<Request> Running();

/// A video that a window has asked for. It ends with either `Reward` or `Fail`, exactly once. If the last
/// std::shared_ptr to it goes away first, the video has failed.
class Request {
public:
    Request(RewardAdType type, std::string_view place, const Living& asker, Answer answer)
        : type(type), place(place), asker(asker.ownLife()), answer(std::move(answer)) {}
    ~Request() { Fail("video_failed"); }

    const RewardAdType type;
    const std::string place;
    bool hasReward() const { return type != RewardAdType::NONE && type != RewardAdType::ShowInts; }
    bool isAnswered() const { return wasAnswered; }
    void Reward();
    void Fail(std::string_view reason);

private:
    void Log(bool wasWatched) const;

    Living::Life asker;
    Answer answer;
    bool wasAnswered = false;
};

/// Shows the game's own video, which is always available.
void ShowOwn(const std::shared_ptr<Request>& request);

} // namespace Video
