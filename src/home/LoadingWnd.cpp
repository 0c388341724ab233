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

constexpr float percentASecond = 300;            // that it catches up
constexpr float returnAfter = 5, homeAfter = 30; // seconds, the second without anything new
constexpr float returnWhenCutOff = 1;            // for the server that has the song can't be reached

Global<RandomTurns> turns; ///< of the tips

} // namespace

void LoadingWnd::OnOpen() {
    OnShow();
    CanvasLayer = UILayer::Common;
    if (auto& tips = TipTable::Instance().GetAllItem(); !tips.empty())
        tip->text = "@" + tips[turns->Next(tips.size())].Tip;
    btnReturn->onClick = [] {
        EventLog::AddPlain("loading_left");
        GameFlowManager::GoHome();
    };
}

/// The next level may begin to load while this one is still covered.
void LoadingWnd::OnShow() {
    CurrentProgress = shownFor = loaded = loadedSince = 0;
    bar->Show(0);
    btnReturn->SetActive(false);
    tip->SetActive(true);
}

/// The picture stays a moment longer and lets the level shine through.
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
