/*
 * Counts down five seconds over a teaser, then settles the video request it was given at most
 * once. OnValue stores the request and starts the clock, and OnFrame runs it down. The end of the
 * countdown, the close button and the back action all meet in End, and OnClose then brings back
 * the home music or silence.
 */
#include "level_ui/RewardBreakWnd.h"

#include "content/Localize.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "flow/SongPreview.h"
#include "music/AudioManager.h"
#include "music/HomeMusic.h"

REGISTER(RewardBreakWnd)
const auto Windows::RewardBreakWnd = ::RewardBreakWnd::Name();

namespace {

constexpr float videoSeconds = 5;
constexpr float coverGrowth = 0.08f; // how much the cover grows, as a fraction of its size

} // namespace

void RewardBreakWnd::OnOpen() {
    layer = UILayer::Guide;
    closesOnOutsideTouch = false;
    btnClose->onClick = [this] { End(false); };
    SongPreview::Instance().End(); // otherwise the preview would end during the video and bring back the music
}

void RewardBreakWnd::OnValue(const std::shared_ptr<Video::Request>& asked) {
    request = asked;
    rewardIn->object().parent()->SetActive(asked->type != RewardAdType::ShowInts); // interstitials have no reward
    secondsLeft = videoSeconds;
    const auto* song = box->song();
    if (!song) return;
    hadHomeMusic = HomeMusic::isOn;
    playsPreview = true;
    AudioManager::Instance().PlayMusic(song->File, true, song->TryStart);
}

void RewardBreakWnd::OnFrame() {
    secondsLeft -= Time::delta;
    if (secondsLeft <= 0) return End(true);
    countdownFill->value = secondsLeft / videoSeconds;
    // Rounding up shows 5 while 4.2 seconds are left, and never 0, because OnFrame has already
    // returned by then.
    rewardIn->text = Localize::Text("video_reward_in", int(std::ceil(secondsLeft)));
    box->coverPicture->object().scale = vec3(1 + coverGrowth * (1 - secondsLeft / videoSeconds));
}

void RewardBreakWnd::End(bool hasWatched) {
    // Emptying `request` first means that a second call finds nothing to settle. The local copy
    // keeps the request alive while the window closes.
    auto asked = std::exchange(request, nullptr);
    Close();
    if (!asked) return;
    if (hasWatched)
        asked->Reward();
    else
        asked->Fail("video_closed");
}

void RewardBreakWnd::OnClose() {
    if (!playsPreview) return;
    if (hadHomeMusic)
        HomeMusic::Play();
    else
        AudioManager::Instance().StopMusic();
}

void RewardBreakWnd::OnBack() { End(false); }

void RewardBreakWnd::ShowSample() { secondsLeft = videoSeconds; }
