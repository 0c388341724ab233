#include "level_ui/DiscoverBallWnd.h"

#include "content/Collection.h"
#include "content/Localize.h"
#include "core/SoundNames.h"
#include "data/PlayerAccount.h"
#include "engine/object/Register.h"
#include "flow/GameFlowManager.h"
#include "music/Sounds.h"
#include "play/RunResult.h"
#include "services/EventLog.h"
#include "ui/BallSigns.h"

REGISTER(DiscoverBallWnd)

void DiscoverBallWnd::OnOpen() {
    closesOnOutsideTouch = false; // players who are still pressing buttons would lose the ball without noticing
    btnGet->onClick = [this] { OnClickGet(); };
    btnClose->onClick = [this] {
        if (shownBall) EventLog::AddForItem("found_ball_left", shownBall->Info);
        Close();
    };
}

void DiscoverBallWnd::OnValue(WeaponData* ball) {
    shownBall = ball;
    EventLog::AddForItem("found_ball_shown", ball->Info);
    ballModel->ball = ball->Model();
    ballModel->Reveal();
    title->text = Localize::Text(ball->Name);
    info->text = Localize::Text("info_" + ball->Info);
    rank->Show(*ball);
    buff->SetActive(BallSigns::ShowBuff(*ball, *buffIcon, *buffText));
    buffText->text = BallSigns::BuffText(*ball); // there is room for words instead of the bare number
    btnGet->icon = ball->IsUnlocked() ? "" : "video";
    btnGet->text = ball->IsUnlocked() ? "@equip" : "@unlock";
    if (ball->Id != PlayerAccount::ballInUse) return;
    heading->text = "@its_yours";
    btnGet->text = "@ok";
}

/// Gives the ball to the player and puts it in use. Works even after the window has closed.
static void GiveAndUse(const WeaponData& ball) {
    Collection::Take({.kind = Reward::Ball, .id = ball.Id});
    Sounds::Play(SoundNames::unlock);
    EventLog::AddForItem("found_ball_taken", ball.Info);
}

void DiscoverBallWnd::OnClickGet() {
    if (!shownBall->IsUnlocked()) {
        Video::Ask(*this, RewardAdType::UnlockEquip, "found ball",
                   {.pay = [ball = shownBall] { GiveAndUse(*ball); }, .then = [this] { Close(); }});
        return;
    }
    GiveAndUse(*shownBall);
    Close();
}

/// Offers the ball again after the next run if another song starts before the player has closed the window.
void DiscoverBallWnd::OnClose() {
    if (shownBall && foundBall == shownBall->Id && !GameFlowManager::IsLeaving()) foundBall = 0;
}

void DiscoverBallWnd::ShowSample() {
    auto* ball = WeaponTable::Instance().Find(4027);
    if (SampleState() == "bought") Collection::Take({.kind = Reward::Ball, .id = ball->Id});
    OnValue(ball);
}
