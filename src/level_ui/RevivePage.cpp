#include "level_ui/RevivePage.h"

#include "core/Counters.h"
#include "core/GameState.h"
#include "core/Messages.h"
#include "core/SoundNames.h"
#include "core/Tutorial.h"
#include "engine/time/Time.h"
#include "flow/Arrivals.h"
#include "level_ui/InGameWnd.h"
#include "level_ui/RunProgress.h"
#include "music/Sounds.h"
#include "play/GameScene.h"
#include "services/EventLog.h"
#include "services/Video.h"
#include "ui/HintBoxWnd.h"
#include "ui/Keyboard.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

using State = Performance::State;

void RevivePage::OnOpen() {
    closesOnOutsideTouch = false;
    btnContinue->onClick = [this] { OnClickContinue(); };
    btnGiveUp->onClick = [this] { OnClickGiveUp(); };
    ++Counters::revivesOffered;
    ++Counters::revivesOfferedInSong;
    if (auto display = InGameWnd::Instance()) display->Hide(); // a revive shows InGameWnd again

    auto game = GameScene::Instance();
    if (!game) return;
    countdownFill->fill = RunProgress::RoadLight();
    if (Performance::Instance()->state == State::Over) return Close();
    Messages::LevelGameMiss(); // only needed if the workshop opens this window during a run
    Performance::StateChanged.Add(*this, [this](State now, State) {
        if (now != State::Falling && now != State::Fallen) Close();
    });
    const Entry& level = game->level;
    EventLog::AddAllForSong({{"show_ReviveWnd", true},
                             {"show_revivewnd_hard", level.mode == SongData::Hard},
                             {"show_revivewnd_endless", level.mode == SongData::Endless},
                             {"show_revive_guide", !Tutorial::WasEverFinished()}},
                            level.song->SongId,
                            {{"progress", int(game->GetProgress() * 100)},
                             {"times", *Counters::revivesOfferedInSong},
                             {"retries", *Counters::restartsAfterFall}});
}

void RevivePage::OnFrame() {
    if (isWaiting || !isInFront || WindowRegistry::ActiveWindow().get() != this)
        return; // the countdown stops while the player can't see it
    if (needsRing) needsRing = !Keyboard::ShowRing();
    passedSeconds += Time::delta;
    countdownFill->value = 1 - passedSeconds / countdownSeconds;
    CountDown();
}

/// Shows each second once, with a sound. Gives up after the last one.
void RevivePage::CountDown() {
    const int seconds = std::max(0, int(std::ceil(countdownSeconds - passedSeconds)));
    if (seconds >= shownSeconds) return;
    shownSeconds = seconds;
    ShowSeconds(seconds);
    Sounds::Play(SoundNames::count);
    ring->scale = vec3(1.06f);
    ring->ScaleTo(1, 0.4f);
    if (seconds > 0) return;
    OnClickGiveUp();
    Arrivals::WaitUntilNoticed(); // a late press on a revive button would hit a button of the result
}

/// Revives the player after a video. If no video is available, the revive is free. Players who have left a video early
/// must watch one, and get the whole countdown again to decide.
void RevivePage::OnClickContinue() {
    isWaiting = true;
    const auto fail = [this](std::string_view reason) {
        isWaiting = false;
        hasLeftVideo |= reason == "video_closed";
        if (!hasLeftVideo) return Revive();
        passedSeconds = 0;
        shownSeconds = lastSilentSecond;
        HintBoxWnd::Show(fmt::format("@{}", reason));
    };
    const bool isAsked =
        Video::Ask(*this, RewardAdType::Continue, "revive",
                   {.pay = [] { Messages::LevelRevive(); }, .then = [this] { Close(); }, .failed = fail});
    if (!isAsked) isWaiting = false;
}

void RevivePage::Revive() {
    Close();
    Messages::LevelRevive();
}

void RevivePage::OnClickGiveUp() {
    const auto song = Performance::Instance();
    const bool isRun = song && (song->state == State::Falling || song->state == State::Fallen);
    Close();
    if (isRun) GameScene::Instance()->EndRun();
}

void RevivePage::OnBack() { OnClickGiveUp(); }
