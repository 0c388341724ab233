#include "flow/LoadingWnd.h"

#include "content/ContentServer.h"
#include "content/Localize.h"
#include "core/Settings.h"
#include "data/SmallTables.h"
#include "engine/base/Random.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "flow/GameFlowManager.h"
#include "flow/SongSky.h"
#include "services/EventLog.h"
#include "ui/HintBoxWnd.h"

REGISTER(LoadingWnd)
const auto Windows::LoadingWnd = ::LoadingWnd::Name();

namespace {

constexpr float percentPerSecond = 300;   // highest speed of the bar
constexpr float buttonSeconds = 5;        // after this time, the home button appears
constexpr float stuckSeconds = 30;        // after this time without progress, the game goes home by itself
constexpr float offlineButtonSeconds = 1; // replaces `buttonSeconds` if the content server can't be reached

Global<RandomTurns> tipOrder;

/// Returns the next tip. Leaves out the one about late sound if the player has already adjusted it.
const TipData& NextTip(const std::vector<TipData>& tips) {
    const TipData& next = tips[tipOrder->Next(tips.size())];
    const bool isNeeded = next.Tip != "tip_5" || Settings::musicDelay == 0;
    return isNeeded ? next : tips[tipOrder->Next(tips.size())]; // `Next` never picks the same tip twice in a row
}

} // namespace

void LoadingWnd::OnOpen() {
    OnShow();
    layer = UILayer::Common;
    if (auto& tips = TipTable::Instance().Rows(); !tips.empty()) tip->text = "@" + NextTip(tips).Tip;
    btnReturn->onClick = [] {
        EventLog::AddPlain("loading_left");
        GameFlowManager::GoHome();
    };
}

/// Starts at 0 again: another level may start to load while the window is still open.
void LoadingWnd::OnShow() {
    percent = shownSeconds = loaded = loadedAt = 0;
    bar->Show(0);
    btnReturn->SetActive(false);
    tip->SetActive(true);
}

void LoadingWnd::ShowSong(const SongData& song) {
    shownSong = &song;
    object().Below<SongSky>()->Show(shownSong);
    LogSong("loading_shown");
}

void LoadingWnd::LogSong(std::string_view event) const {
    if (shownSong) EventLog::AddForSong(event, shownSong->SongId, {{"name", shownSong->Name}});
}

/// Leaves its page on the screen, where it fades out and reveals the new scene.
void LoadingWnd::OnClose() {
    LogSong("loading_hidden");
    page->SetParent(object().parent(), false);
    Rect::Of(*background)->blocks = false;
    btnReturn->SetActive(false);
    const Motion fade = "fade";
    auto& group = *page->Get<Group>();
    Tween::To(group, group.alpha, 0, fade.time.at(0))->Use(fade.ease)->OnComplete([faded = page] { faded->Destroy(); });
}

void LoadingWnd::ShowProgress(float newPercent) {
    newPercent = std::min(newPercent, 100.0f);
    if (newPercent <= percent) return;
    percent = newPercent;
    bar->Show(percent);
}

void LoadingWnd::ShowHomeButton() {
    btnReturn->SetActive(true);
    tip->SetActive(false);
    EventLog::AddPlain("loading_takes_long", {{"seconds", shownSeconds}});
}

void LoadingWnd::OnFrame() {
    shownSeconds += Time::delta;
    const float fraction = GameFlowManager::LoadedFraction();
    if (std::exchange(loaded, fraction) != fraction) loadedAt = shownSeconds;
    ShowProgress(std::min(fraction * 100, percent + percentPerSecond * Time::delta));
    if (!btnReturn->object().isActive() &&
        shownSeconds >= (ContentServer::IsReachable() ? buttonSeconds : offlineButtonSeconds))
        ShowHomeButton();
    if (shownSeconds - loadedAt >= stuckSeconds && GameFlowManager::GoHome())
        HintBoxWnd::Show(Localize::Text("song_failed"));
}
