#include "level_ui/ReviveWnd.h"

#include "content/Localize.h"
#include "content/Rewards.h"
#include "content/Songs.h"
#include "core/Counters.h"
#include "core/Messages.h"
#include "data/PlayerAccount.h"
#include "data/SongRecord.h"
#include "engine/object/Register.h"
#include "flow/GameFlowManager.h"
#include "home/SongMaker.h"
#include "play/GameScene.h"
#include "services/EventLog.h"
#include "services/Video.h"
#include "ui/HintBoxWnd.h"

#include <fmt/format.h>

#include <algorithm>

REGISTER(ReviveWnd)

void ReviveWnd::OnOpen() {
    RevivePage::OnOpen();
    if (auto game = GameScene::Instance()) {
        const float progress = game->GetProgress();
        // new players first see no restart button, so that they notice the revive
        OfferRetry(Counters::hasComeBack || Counters::revivesOffered > 1 || progress < progressWorthReviving);
        const int total = game->run.score.total, bestBefore = RecordOf(*game->level.song).best(game->level.mode);
        ShowRun(total, bestBefore, progress, IsNewBest(total, bestBefore, game->PlayedFraction()));
    }
    OfferCoin();

    btnReviveCoin->onClick = [this] { OnClickReviveCoin(); };
    btnNextSong->onClick = [this] { OnClickNextSong(); };
    btnRetry->onClick = [this] { OnClickRetry(); };
}

/// Shows the score and the progress of a run. `bestBefore` is the best score before it.
void ReviveWnd::ShowRun(int total, int bestBefore, float progress, bool isNewBest) {
    const float fraction = std::min(progress, 1.0f);
    ArrangeButtons(fraction < progressWorthReviving);
    score->text = Format("{0:#,0}", total);
    bestWord->text = isNewBest ? "@new_best" : "@best";
    bestScore->text = Format("{0:#,0}", std::max(total, bestBefore));
    hint->text = progress > 0.5f && progress < 1 ? "@keep_going_half" : ""; // endless runs can get beyond 100 percent
    progressPercent->text = fmt::format("{}%", int(progress * 100));
    progressBar->value = 0;
    Tween::To(*progressBar, progressBar->value, fraction, 0.6f);
    const float width = progressPercent->rect().width, room = progressBar->rect().size().x;
    progressPercent->rect().left = std::clamp(fraction * room - width / 2, 0.0f, room - width);
}

/// Makes the restart button the large one if the run had only just started, otherwise the revive button. The title
/// matches the large button.
void ReviveWnd::ArrangeButtons(bool isRetryLarge) {
    const auto place = [this](Button& button, bool isFirst) {
        button.object().SetParent(isFirst ? first : second, false);
        button.kind = isFirst ? "primary" : "quiet";
    };
    place(*btnRetry, isRetryLarge);
    place(*btnContinue, !isRetryLarge);
    title->text = isRetryLarge ? "@once_more" : "@keep_going";
    btnContinue->icon = isRetryLarge ? "video" : "heart";
    breakSign->SetActive(!isRetryLarge);
}

void ReviveWnd::OfferRetry(bool canRetry) {
    btnRetry->SetActive(canRetry);
    btnNextSong->rect().right = canRetry ? 0 : Rect::unset; // without a restart button, it is in the middle
}

void ReviveWnd::OfferCoin() {
    const bool hasCoin = PlayerAccount::reviveCoins >= 1;
    btnReviveCoin->SetActive(hasCoin);
    btnReviveCoin->text = Localize::Text("use_coin", *PlayerAccount::reviveCoins);
    if (!hasCoin) Rect::Of(*first)->bottom -= btnReviveCoin->rect().size().y + Style::Length("gap");
}

void ReviveWnd::ShowSeconds(int left) { countdownText->text = Numbers::Text(left); }

void ReviveWnd::OnClickReviveCoin() {
    if (isWaiting || !Rewards::Pay(Reward::ReviveCoins, 1)) return;
    EventLog::Add("btn_revive_revivecoin_success");
    Revive();
}

void ReviveWnd::OnClickNextSong() {
    if (isWaiting) return;
    const auto game = GameScene::Instance();
    if (!game || game->level.song->SongId >= 0) return PlayNext({});
    isWaiting = true;
    SongMaker::FindNext(*this, *game->level.song, [this](const std::vector<DIYSongFile>& album) {
        // the player may have started a video since
        if (!Video::Running()) PlayNext(album);
    });
}

/// Starts the first song of the album, or another one if the album is empty. If the song has no road yet, ends the run
/// first, because players can look around or choose another file while the game makes the road.
void ReviveWnd::PlayNext(const std::vector<DIYSongFile>& album) {
    const auto game = GameScene::Instance();
    auto* next = album.empty() ? nullptr : DIYSongImporter::Find(album.front().file);
    if (!album.empty() && !next) {
        if (SongMaker::Instance().isMaking()) {
            isWaiting = false;
            return HintBoxWnd::Show("@own_song_one");
        }
        Close();
        game->EndRun();
        return SongMaker::Instance().PlayFirst(album);
    }
    const SongList own = game && !next ? DIYSongImporter::NextAfter(*game->level.song) : SongList();
    if (!next) next = own.empty() ? Songs::NextUnlocked(game ? game->level.song : nullptr) : own.front();
    isWaiting = next && GameFlowManager::EnterGame({.song = next, .from = "revive"});
}

void ReviveWnd::OnClickRetry() {
    ++Counters::restartsAfterFall;
    if (auto game = GameScene::Instance()) game->level.isRetry = true;
    Close();
    Messages::LevelRePlay(Replay::AsBefore);
}

void ReviveWnd::ShowSample() {
    PlayerAccount::reviveCoins = 128;
    OfferCoin();
    OfferRetry(SampleState() != "first");
    const bool isEarly = SampleState() == "early";
    ShowRun(104052940, 98765432, isEarly ? 0.02f : 0.68f, !isEarly);
}
