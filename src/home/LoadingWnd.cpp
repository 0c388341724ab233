#include "home/LoadingWnd.h"

#include "content/ContentServer.h"
#include "content/Localize.h"
#include "data/SmallTables.h"
#include "engine/base/Random.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "home/GameFlowManager.h"
#include "services/EventLog.h"
#include "ui/HintBoxWnd.h"

REGISTER(LoadingWnd)
const auto Windows::LoadingWnd = ::LoadingWnd::Name();

namespace {

constexpr float percentASecond = 300;            // how fast the bar catches up
constexpr float returnAfter = 5, homeAfter = 30; // seconds until players can leave, and until a stuck game goes home
constexpr float returnWhenCutOff = 1;            // if the content server can't be reached

Global<RandomTurns> turns; ///< order of the tips

} // namespace

void LoadingWnd::OnOpen() {
    OnShow();
    layer = UILayer::Common;
    if (auto& tips = TipTable::Instance().GetAllItem(); !tips.empty())
        tip->text = "@" + tips[turns->Next(tips.size())].Tip;
    btnReturn->onClick = [] {
        EventLog::AddPlain("loading_left");
        GameFlowManager::GoHome();
    };
}

/// Starts at 0 again: another level may start to load while the window is still open.
void LoadingWnd::OnShow() {
    CurrentProgress = shownFor = loaded = loadedSince = 0;
    bar->Show(0);
    btnReturn->SetActive(false);
    tip->SetActive(true);
}

/// Leaves its picture behind, which fades out and reveals the level.
void LoadingWnd::OnClose() {
    auto picture = page;
    picture->SetParent(object().parent(), false);
    Rect::Of(*background)->blocks = false;
    btnReturn->SetActive(false);
    const Motion fade = "fade";
    auto& group = *picture->Get<Group>();
    Tween::To(group, group.alpha, 0, fade.time.at(0))->Use(fade.ease)->OnComplete([picture] { picture->Destroy(); });
}

void LoadingWnd::UpdateProgress(float value) {
    value = std::min(value, 100.0f);
    if (value <= CurrentProgress) return;
    CurrentProgress = value;
    bar->Show(value);
}

void LoadingWnd::ShowReturn() {
    btnReturn->SetActive(true);
    tip->SetActive(false);
    EventLog::AddPlain("loading_takes_long", {{"seconds", shownFor}});
}

void LoadingWnd::OnFrame() {
    shownFor += Time::delta;
    const float share = GameFlowManager::LoadedShare();
    if (std::exchange(loaded, share) != share) loadedSince = shownFor;
    UpdateProgress(std::min(share * 100, CurrentProgress + percentASecond * Time::delta));
    if (!btnReturn->object().active() && shownFor >= (ContentServer::IsReached() ? returnAfter : returnWhenCutOff))
        ShowReturn();
    if (shownFor - loadedSince >= homeAfter && GameFlowManager::GoHome())
        HintBoxWnd::Show(Localize::Text("song_failed"));
}
