#include "level_ui/RankPlane.h"

#include "content/BestRuns.h"
#include "content/Localize.h"
#include "core/Switches.h"
#include "core/Windows.h"
#include "engine/base/Format.h"

REGISTER(RankPlane)

void RankPlane::OnStart() {
    for (auto& button : {RankInfoGoBtn, NoConnectionGoBtn}) button->onClick = [] { Windows::Open("ProfileWnd"); };
    SetActive(Switches::Now().LeaderboardFeature);
}

void RankPlane::ShowPanel(const SongData& song) {
    const auto best = BestRuns::Of(song);
    RankInfo->SetActive(bool(best));
    NoConnection->SetActive(!best);
    if (!best) return;
    UserName->text = "@your_best";
    UserScore->text = Format("{0:#,0}", best->score);
    date->text = best->day ? Localize::Day(*best->day) : "";
}
