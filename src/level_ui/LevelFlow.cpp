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

/// Returns true once, before the very first song, in editions that ask new players about their taste.
bool AsksForTaste() {
    if (asked || Switches::Now().ISCopyTableChannel || Counters::resultsShown > 0) return false;
    asked = true;
    return true;
}

/// Opens a window when a level enters a state and `fits` allows it. PauseWnd is missing here because `Performance`
/// opens it.
struct Row {
    State state;
    const char* window;
    bool (*fits)() = [] { return true; };
    std::any value{};
};

/// The older revive and result windows are only opened by hand. These rows don't open a second one on top.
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

/// Explains the steering to players who lift their finger in their very first run, in editions that ask new players
/// about their taste.
void LevelFlow::OnFrame() {
    const auto song = Performance::Instance();
    if (Switches::Now().ISCopyTableChannel || Counters::resultsShown > 0 || !song || !song->IsPlaying()) return;
    if (std::ranges::any_of(Input::Fingers(), [](auto& finger) { return finger.phase == Finger::Ended; }))
        Windows::Open("GuideNewWnd");
}

/// Makes players who leave the game during the first song start it again next time.
void LevelFlow::OnFocus(bool here) { Tutorial::LookAway(!here); }
