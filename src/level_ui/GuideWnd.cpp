/*
 * Replaces PrepareWnd at the start of a level, swings a hand to show the steering, and starts the
 * level on a press. Leaving goes through PrepareWnd::Leave, for the button and the back key alike.
 */
#include "level_ui/GuideWnd.h"

#include "core/Counters.h"
#include "core/Messages.h"
#include "core/Tutorial.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "level_ui/PrepareWnd.h"
#include "play/GameScene.h"
#include "services/EventLog.h"

#include <fmt/format.h>

REGISTER(GuideWnd)

void GuideWnd::OnOpen() {
    PrepareWnd::Name().Close();
    btnGo->onPress = [this](const Pointer&) { StartLevel(); };
    btnHome->onClick = &PrepareWnd::Leave;
    takesBackKey = Tutorial::WasEverFinished();
    btnHome->SetActive(takesBackKey);
    EventLog::Add("track_guide");
}

void GuideWnd::OnFrame() {
    constexpr float reach = 200, seconds = 2.4f;
    // One full swing takes 2.4 s: the hand is at 200 after 0.6 s and at -200 after 1.8 s.
    hand->position.x = reach * float(std::sin(Time::game * 2 * M_PI / seconds));
}

void GuideWnd::OnBack() { PrepareWnd::Leave(); }

void GuideWnd::StartLevel() {
    const auto game = GameScene::Instance();
    EventLog::AddForSong("btn_guide_go", game ? game->level.song->SongId : 0);
    const int place = game ? game->level.song->SortId : 0;
    // Only the first two places get an event of their own, such as btn_guide_go1.
    if (place == 1 || place == 2) EventLog::Add(fmt::format("btn_guide_go{}", place));
    ++Counters::prepareWindowsShown;
    Close();
    Messages::LevelStart();
}
