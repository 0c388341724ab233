#include "level_ui/LevelFlow.h"

#include "core/Counters.h"
#include "core/Switches.h"
#include "core/Tutorial.h"
#include "core/Windows.h"
#include "ui/WindowRegistry.h"

REGISTER(LevelFlow)

/// Before the very first song, where the shop does without a guide; once.
static Value<bool> asked{false};
static bool AsksForTaste() {
    return !Switches::Now().ISCopyTableChannel && Counters::ShowSettlementWndCount == 0 &&
           !std::exchange(*asked.operator->(), true);
}

/// The older forms of revive and result are opened by hand; who has done that does not want the others.
void LevelFlow::OnCreate() {
    Performance::Became.Add(*this, [](Performance::State now, Performance::State) {
        switch (now) {
        case Performance::State::Waiting:
            Windows::Close("InGameWnd");
            Windows::Open("PrepareWnd");
            if (AsksForTaste()) Windows::Open("NewUserChooseWnd");
            break;
        case Performance::State::Playing:
        case Performance::State::Resuming: Windows::Open("InGameWnd"); break;
        case Performance::State::Falling:
            if (Tutorial::IsFirst()) Windows::Open("TipsWnd", std::string("@tip_first_fall"));
            break;
        case Performance::State::Fallen:
            if (!WindowRegistry::Find("ReviveNewWnd")) Windows::Open("ReviveWnd");
            break;
        case Performance::State::Finishing: Windows::Open("FinaleWnd"); break;
        case Performance::State::Over:
            Windows::Close("InGameWnd");
            if (!WindowRegistry::Find("SettlementWnd")) Windows::Open("SettlementWndNew");
            break;
        default: break;
        }
    });
}

/// Who leaves during the first song begins it again the next time.
void LevelFlow::OnFocus(bool here) { Tutorial::LookAway(!here); }
