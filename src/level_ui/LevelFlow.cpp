#include "level_ui/LevelFlow.h"

#include "core/Counters.h"
#include "core/Switches.h"
#include "core/Tutorial.h"
#include "core/Windows.h"
#include "engine/input/Input.h"
#include "engine/object/Register.h"
#include "level_ui/FinaleWnd.h"
#include "level_ui/GuideNewWnd.h"
#include "level_ui/InGameWnd.h"
#include "level_ui/InputHint.h"
#include "level_ui/PrepareWnd.h"
#include "level_ui/ReviveNewWnd.h"
#include "level_ui/ReviveWnd.h"
#include "level_ui/SettlementWnd.h"
#include "level_ui/SettlementWndNew.h"

REGISTER(LevelFlow)

using State = Performance::State;

namespace {

Value<bool> hasAsked{false};

/// Returns true once, before the very first song, in editions that ask new players about their taste.
bool AsksForTaste() {
    if (hasAsked || Switches::Now().ISCopyTableChannel || Counters::resultsShown > 0) return false;
    hasAsked = true;
    return true;
}

/// Returns a tip for a fall in the first song. Players who haven't steered yet may not know how.
const char* TipAfterFall() {
    const LevelRun& run = GameScene::Instance()->run;
    if (!run.HasSteered()) return InputHint::TextFor(InputHint::Steering);
    return run.hop.isRiding ? "@tip_rail" : "@tip_first_fall";
}

/// A window that opens when a level enters `state`, if `fits` returns true. PauseWnd is missing here because
/// `Performance` opens it.
struct Row {
    State state;
    Windows::Name window;
    bool (*fits)() = [] { return true; };
};

/// Only the workshop opens ReviveNewWnd and SettlementWnd. While one of them is open, the usual window stays closed.
const Row rows[] = {
    {State::Waiting, PrepareWnd::Name()},
    {State::Waiting, Windows::NewUserChooseWnd, AsksForTaste},
    {State::Playing, InGameWnd::Name()},
    {State::Resuming, InGameWnd::Name()},
    {State::Fallen, ReviveWnd::Name(), [] { return !ReviveNewWnd::Instance(); }},
    {State::Finishing, FinaleWnd::Name()},
    {State::Over, SettlementWndNew::Name(), [] { return !SettlementWnd::Instance(); }},
};

} // namespace

void LevelFlow::OnCreate() {
    Performance::StateChanged.Add(*this, [](State now, State before) {
        if (!Performance::IsOn()) {
            InGameWnd::Name().Close();
            Windows::TipsWnd.Close();
        }
        if (now == State::Falling && Tutorial::IsUnfinished()) Windows::TipsWnd.Open(TipAfterFall());
        const bool isForgiven = now == State::Resuming && before == State::Falling;
        if (isForgiven && !Tutorial::IsUnfinished()) Windows::TipsWnd.Open("@tip_free_fall");
        for (const Row& row : rows)
            if (row.state == now && row.fits()) row.window.Open();
    });
}

/// Pauses the very first run if the player lifts their finger, and explains that it has to stay on the screen. Only
/// editions that ask new players about their taste do this.
void LevelFlow::OnFrame() {
    const auto song = Performance::Instance();
    if (Switches::Now().ISCopyTableChannel || Counters::resultsShown > 0 || !song || !song->IsPlaying()) return;
    // players needn't hold down the mouse button or a key
    const auto wasLifted = [](const Finger& finger) { return finger.id > 0 && finger.phase == Finger::Ended; };
    if (std::ranges::any_of(Input::Fingers(), wasLifted)) GuideNewWnd::Open();
}

/// If the game is closed in the background during the first song, the next start begins with that song again.
void LevelFlow::OnFocus(bool hasFocus) { Tutorial::SetInBackground(!hasFocus); }
