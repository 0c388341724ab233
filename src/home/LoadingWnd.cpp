#include "home/LoadingWnd.h"

#include "data/SmallTables.h"
#include "engine/base/Random.h"
#include "engine/time/Time.h"
#include "home/GameFlowManager.h"
#include "services/AnalyticHelper.h"

REGISTER(LoadingWnd)

namespace {

constexpr float percentASecond = 300; // that it catches up
constexpr float returnAfter = 5, homeAfter = 30;

Global<RandomTurns> turns; ///< of the tips

} // namespace

void LoadingWnd::OnOpen() {
    OnShow();
    CanvasLayer = UILayer::Common;
    if (auto& tips = TipTable::Instance().GetAllItem(); !tips.empty())
        tip->text = "@" + tips[turns->Next(tips.size())].Tip;
    btnReturn->onClick = [] {
        AnalyticDataHelper::Track("loading_left");
        GameFlowManager::GoHome();
    };
}

/// The next level may begin to load while this one is still covered.
void LoadingWnd::OnShow() {
    CurrentProgress = shownFor = 0;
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
    AnalyticDataHelper::Track("loading_takes_long", {{"seconds", shownFor}});
}

void LoadingWnd::OnFrame() {
    UpdateProgress(std::min(GameFlowManager::LoadedShare() * 100, CurrentProgress + percentASecond * Time::delta));
    const float before = std::exchange(shownFor, shownFor + Time::delta);
    if (before < returnAfter && shownFor >= returnAfter) ShowReturn();
    if (before < homeAfter && shownFor >= homeAfter) GameFlowManager::GoHome();
}
