#include "level_ui/ReviveWnd.h"

#include "content/Localize.h"
#include "content/PrizeCards.h"
#include "content/Rewards.h"
#include "content/Songs.h"
#include "core/Counters.h"
#include "core/GameContext.h"
#include "core/GameNames.h"
#include "core/Messages.h"
#include "data/PlayerAccount.h"
#include "engine/time/Time.h"
#include "home/GameFlowManager.h"
#include "music/Sounds.h"
#include "play/GameScene.h"
#include "services/AnalyticHelper.h"
#include "ui/HintBoxWnd.h"

#include <fmt/format.h>

#include <algorithm>

REGISTER(ReviveWnd)

static constexpr float countdown = 5;

void ReviveWnd::OnOpen() {
    if (WindowRegistry::Find("SettlementWndNew")) return Close();

    auto game = GameScene::Instance();
    const SongData* song = Songs::present;
    if (game && song) {
        const int points = game->run.score.Score;
        const auto& best = song->mode() == SongData::Endless ? song->ScoreEndlessNum() : song->ScoreNum();
        ShowRun(points, std::max(points, *best), game->GetProgress());
        AnalyticHelper::SendSongEvent("show_ReviveWnd", song->SongId, {{"progress", int(game->GetProgress() * 100)}});
    }
    ++Counters::ShowReviveTimes;
    ArrangeButtons();
    ++Counters::EnterReviveCount;

    btnContinue->onClick = [this] { OnClickContinue(); };
    btnReviveCoin->onClick = [this] { OnClickReviveCoin(); };
    btnNextSong->onClick = [this] { OnClickNextSong(); };
    btnRetry->onClick = [this] { OnClickRetry(); };
    giveUp->onClick = [this] { OnClickGiveUp(); };
    if (auto display = WindowRegistry::Find("InGameWnd")) display->Hide(); // a revive shows it again
}

void ReviveWnd::ShowRun(int points, int best, float progress) {
    const float share = std::min(progress, 1.0f);
    score->text = Format("{0:#,0}", points);
    bestScore->text = Format("{0:#,0}", best);
    hint->text = share > 0.5f ? "@keep_going_half" : "";
    progressPercent->text = fmt::format("{}%", int(progress * 100));
    processBar->value = 0;
    Tween::To(*processBar, processBar->value, share, 0.6f);
    const float width = progressPercent->rect().width, room = processBar->rect().size().x;
    progressPercent->rect().left = std::clamp(share * room - width / 2, 0.0f, room - width);
}

/// A coin is offered to who has one. At the very first fall all ways lead on.
void ReviveWnd::ArrangeButtons() {
    const bool hasCoin = PlayerAccount::ResCoin >= 1;
    const bool leadsOn = !Counters::IsNewUser && Counters::EnterReviveCount == 0;
    btnReviveCoin->SetActive(hasCoin);
    btnReviveCoin->text = Localize::Name("use_coin", *PlayerAccount::ResCoin);
    if (!hasCoin)
        for (Rect* place : {&btnContinue->rect(), Rect::Of(*btnContinue2)})
            place->bottom -= btnReviveCoin->rect().size().y + Style::Length("gap");
    btnContinue2->SetActive(leadsOn);
    btnRetry->SetActive(!leadsOn);
}

void ReviveWnd::OnFrame() {
    if (waits) return;
    mRemainTime -= Time::delta;
    countdownFill->value = mRemainTime / countdown;
    Count();
}

/// Each second is shown and heard once. The last one gives up.
void ReviveWnd::Count() {
    const int seconds = std::max(0, int(std::ceil(mRemainTime)));
    if (seconds >= shownSeconds) return;
    shownSeconds = seconds;
    countdownText->text = Numbers::Text(seconds);
    Sounds::Play(GameConfigConstants::Sound_Count);
    ring->scale = vec3(1.06f);
    ring->ScaleTo(1, 0.4f);
    if (seconds == 0) OnClickGiveUp();
}

/// Nobody is turned away because there is no break: only who ends it early comes back here.
void ReviveWnd::OnClickContinue() {
    waits = Video::Ask(*this, RewardAdType::Continue, "revive",
                       {.pay = [] { Messages::LevelRevive(); },
                        .then = [this] { Close(); },
                        .failed =
                            [this](std::string_view reason) {
                                if (reason != "video_closed") return Revive();
                                HintBoxWnd::Show("@video_closed");
                                waits = false;
                            }});
}

void ReviveWnd::OnClickReviveCoin() {
    if (waits || !Rewards::Pay(Reward::ReviveCoins, 1)) return;
    AnalyticHelper::SendEvent("btn_revive_revivecoin_success");
    Revive();
}

void ReviveWnd::Revive() {
    Close();
    Messages::LevelRevive();
}

void ReviveWnd::OnClickNextSong() {
    auto* next = Songs::NextOpen(Songs::present);
    if (next && GameFlowManager::EnterGame(*next, "revive")) waits = true;
}

void ReviveWnd::OnClickRetry() {
    ++Counters::ReviveRetryNum;
    --Counters::ReplayTime;
    GameContext::isRetry = true;
    if (auto game = GameScene::Instance()) PrizeCards::Collect(game->run.score.Landings());
    Close();
    Messages::LevelRePlay(0);
}

void ReviveWnd::OnClickGiveUp() {
    Close();
    if (auto game = GameScene::Instance()) game->ShowGameOver();
}

void ReviveWnd::OnReturnClick() { OnClickGiveUp(); }

void ReviveWnd::ShowSample() { ShowRun(31960, 48210, 0.68f); }
