/*
 * Shows the player's best festival runs, three on a podium and the following ones in a list, and
 * tells whether there are runs that the player has not seen here. Opening the window stores the
 * current moment, and HasNews compares the days of the runs with it.
 */
#include "events/ChristmasRankWnd.h"

#include "content/Covers.h"
#include "content/Festival.h"
#include "content/Localize.h"
#include "core/Daily.h"
#include "core/Windows.h"
#include "engine/base/Format.h"
#include "engine/object/Register.h"
#include "services/EventLog.h"
#include "ui/BestResult.h"

REGISTER(PodiumPlace)
REGISTER(ChristmasRankWnd)

namespace {
STORED(Calendar::Moment, seenAt, "ChristmasRankSeenAt", Daily::never);
}

bool ChristmasRankWnd::HasNews() {
    // if the clock was set back, all runs count as new
    const auto since = *seenAt > Calendar::Now() ? Daily::never : *seenAt;
    return std::ranges::any_of(BestRuns::OfFestival(), [=](const BestRuns::Run& run) { return *run.day > since; });
}

// Without a run the place keeps its number but loses its frame, score and light.
void PodiumPlace::Show(int number, const BestRuns::Run* run) {
    place->text = Localize::Place(number);
    frame->SetActive(run != nullptr);
    score->SetActive(run != nullptr);
    light->SetActive(number == 1 && run);
    if (!run) return;
    score->text = Format("{0:#,0}", run->score);
    cover->sprite = Covers::Get(run->song->Cover);
}

void ChristmasRankWnd::OnOpen() {
    sharedBars |= Return;
    btnService->onClick = [] {
        EventLog::Add("xmas_click_ranking_service");
        Windows::ProfileWnd.Open();
    };
    seenAt = Calendar::Now();
    Show(BestRuns::OfFestival());
}

// Places follow from the order of the runs, so the best must come first.
void ChristmasRankWnd::Show(const std::vector<BestRuns::Run>& runs) {
    empty->SetActive(runs.empty());
    empty->text = Festival::IsOn() ? "@festival_best_empty" : "@festival_over";
    btnService->SetActive(!runs.empty());
    const Ref<PodiumPlace> podium[] = {first, second, third};
    for (size_t i = 0; i < 3; ++i) podium[i]->Show(int(i) + 1, i < runs.size() ? &runs[i] : nullptr);
    rows->Clear();
    // Leaves before the group begins, so no empty card appears under the podium.
    if (runs.size() <= 3) return;
    rows->BeginGroup("card");
    // Lists places 4 to 20: 8 runs make 5 rows, 25 runs make 17. Each row's callback holds its own
    // copy of the run, so it doesn't depend on the vector.
    for (size_t i = 3; i < std::min<size_t>(runs.size(), 20); ++i)
        rows->Add<BestResult>([run = runs[i], i](BestResult& row) {
            row.Show(int(i) + 1, *run.song, Localize::Day(*run.day), run.score);
        });
    rows->EndGroup();
}

void ChristmasRankWnd::ShowSample() {
    if (SampleState() == "empty") return Show({});
    std::vector<BestRuns::Run> runs;
    int score = 104052940;
    // Takes up to eight songs with falling scores, the first being 104050630, which fills the
    // podium and five rows.
    for (auto* song : SongTable::Instance().Listed())
        if (runs.size() < 8) runs.push_back({song, score -= 2310, Calendar::At(2026, 12, 14)});
    Show(runs);
}
