#include "level_ui/GuideWnd.h"

#include "content/PlaySong.h"
#include "core/GameNames.h"
#include "core/Messages.h"
#include "core/Progress.h"
#include "core/Windows.h"
#include "engine/time/Time.h"
#include "services/AnalyticHelper.h"

REGISTER(GuideWnd)

void GuideWnd::OnOpen() {
    CanvasLayer = UILayer::Guide;
    CanBeActiveWindow = false;
    Windows::Close("PrepareWnd");
    Messages::Send(GameEventNames::InputIsEnable, true);
    btnGo->onPress = [this](const Pointer&) { Go(); };
    AnalyticHelper::SendEvent("track_guide");
}

void GuideWnd::OnFrame() {
    constexpr float reach = 200, seconds = 2.4f;
    hand->position.x = reach * float(std::sin(Time::game * 2 * M_PI / seconds));
}

void GuideWnd::Go() {
    AnalyticHelper::SendEvent("btn_guide_go");
    ++GameContext::ShowPlayGameWndNum;
    Close();
    Messages::Send(GameEventNames::LevelStart);
}
