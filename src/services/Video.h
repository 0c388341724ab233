#pragma once
#include "core/Event.h"
#include "engine/base/Function.h"
#include "engine/base/Living.h"

#include <memory>
#include <string>
#include <string_view>

/// What a video is watched for. NONE and ShowInts bring no reward and are not counted.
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

/// A short break in which the game shows one of its own songs or balls, and then gives something:
///
///     Video::Ask(*this, RewardAdType::UnlockSong, "song card",
///                {.pay = [id] { Rewards::Give({.kind = Reward::Song, .id = id}); }, // once, whatever has closed
///                 .then = [this] { Enter(); }});                                    // only if this still lives
///
/// On a phone an advertising network may take its place: AdsManager.h.
namespace Video {

struct Answer {
    Function<void()> pay;
    Function<void()> then = {};
    /// No reward; the reason is the key of a text: "video_failed", or "video_closed" for who has not waited. Without
    /// this the player reads the reason.
    Function<void(std::string_view reason)> failed = {};
};

/// One was watched to its end, whatever for.
inline Event<> Watched;

/// One at a time: false, and nothing happens, while another one runs. The place is for the event log.
bool Ask(const Living& asker, RewardAdType type, std::string_view place, Answer answer);

class Request;
/// Returns the video or interstitial that is running, or nullptr.
std::shared_ptr<Request> Running();

/// What `RewardBreakWnd` is opened with, as a std::shared_ptr. It answers exactly once: who lets go of it unanswered
/// has failed it.
class Request {
public:
    Request(RewardAdType type, std::string_view place, const Living& asker, Answer answer)
        : type(type), place(place), asker(asker.ownLife()), answer(std::move(answer)) {}
    ~Request() { Fail("video_failed"); }

    const RewardAdType type;
    bool isAnswered() const { return answered; }
    void Reward();
    void Fail(std::string_view reason);

private:
    void Log(bool completed) const;

    const std::string place;
    Living::Life asker;
    Answer answer;
    bool answered = false;
};

/// The game's own break, which is always ready.
void ShowOwn(const std::shared_ptr<Request>& request);

} // namespace Video
