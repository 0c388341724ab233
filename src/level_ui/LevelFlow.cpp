#include "level_ui/LevelFlow.h"

#include "core/Counters.h"
#include "core/Switches.h"
#include "core/Tutorial.h"
#include "core/Windows.h"
#include "engine/input/Input.h"
#include "engine/object/Register.h"
#include "ui/WindowRegistry.h"

REGISTER(LevelFlow)

using State = Performance::State;

namespace {

Value<bool> asked{false};

/// Before the very first song, where the shop does without a guide; once.
bool AsksForTaste() {
    if (asked || Switches::Now().ISCopyTableChannel || Counters::resultsShown > 0) return false;
    asked = true;
    return true;
}

/// What comes with a state, if it fits. The pause has its window by itself.
struct Row {
    State state;
    const char* window;
    bool (*fits)() = [] { return true; };
    std::any value{};
};

/// The older forms of revive and result are opened by hand; who has done that does not want the others.
const Row rows[] = {
    {State::Waiting, "PrepareWnd"},
    {State::Waiting, "NewUserChooseWnd", AsksForTaste},
    {State::Playing, "InGameWnd"},
    {State::Resuming, "InGameWnd"},
    {State::Falling, "TipsWnd", Tutorial::IsOwed, std::string("@tip_first_fall")},
    {State::Fallen, "ReviveWnd", [] { return !WindowRegistry::Find("ReviveNewWnd"); }},
    {State::Finishing, "FinaleWnd"},
    {State::Over, "SettlementWndNew", [] { return !WindowRegistry::Find("SettlementWnd"); }},
};

} // namespace

void LevelFlow::OnCreate() {
    Performance::Became.Add(*this, [](State now, State) {
        if (!Performance::IsOn())
            for (auto* window : {"InGameWnd", "TipsWnd"}) Windows::Close(window);
        for (const Row& row : rows)
            if (row.state == now && row.fits()) Windows::Open(row.window, row.value);
    });
}

/// Whoever lets go in his very first run, where the game is shipped with questions, is told how to steer.
void LevelFlow::OnFrame() {
    const auto song = Performance::Instance();
    if (Switches::Now().ISCopyTableChannel || Counters::resultsShown > 0 || !song || !song->IsPlaying()) return;
    if (std::ranges::any_of(Input::Fingers(), [](auto& finger) { return finger.phase == Finger::Ended; }))
        Windows::Open("GuideNewWnd");
}

/// Who leaves during the first song begins it again the next time.
void LevelFlow::OnFocus(bool here) { Tutorial::LookAway(!here); }
