#include "level_ui/RankPlane.h"

#include "content/BestRuns.h"
#include "content/Localize.h"
#include "core/Switches.h"
#include "core/Windows.h"
#include "data/SongRecord.h"
#include "engine/base/Format.h"
#include "engine/object/Register.h"

REGISTER(RankPlane)

void RankPlane::OnStart() {
    for (auto& button : {RankInfoGoBtn, NoConnectionGoBtn}) button->onClick = [] { Windows::ProfileWnd.Open(); };
    SetActive(Switches::Now().LeaderboardFeature);
}

void RankPlane::ShowPanel(const SongData& song, SongData::Mode mode) {
    const int best = RecordOf(song).best(mode);
    RankInfo->SetActive(best > 0);
    NoConnection->SetActive(best == 0);
    UserIcon->icon = MissingIcon->icon = SongData::PrizeIcon(mode);
    UserName->text = "@your_best";
    UserScore->text = Format("{0:#,0}", best);
    const auto day = BestRuns::DayOf(song, mode);
    date->text = day ? Localize::Day(*day) : "";
}
