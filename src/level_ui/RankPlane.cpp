/*
 * Fills a panel with the best score, prize icon and date of one song in one mode, and swaps to a
 * substitute view while that score is 0. Without the leaderboard feature, OnStart hides the panel.
 */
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
    for (auto& button : {btnProfile, btnProfileWithoutRun}) button->onClick = [] { Windows::ProfileWnd.Open(); };
    SetActive(Switches::Now().LeaderboardFeature);
}

void RankPlane::ShowPanel(const SongData& song, SongData::Mode mode) {
    const int best = RecordOf(song).best(mode);
    bestRun->SetActive(best > 0);
    missingRun->SetActive(best == 0);
    modeIcon->icon = missingIcon->icon = SongData::PrizeIcon(mode);
    titleText->text = "@your_best";
    score->text = Format("{0:#,0}", best);
    // A best score may have no stored day, in which case the date stays blank.
    const auto day = BestRuns::DayOf(song, mode);
    date->text = day ? Localize::Day(*day) : "";
}
