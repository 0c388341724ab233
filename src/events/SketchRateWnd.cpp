/*
 * Hands over a ball earned with stars and offers to equip it. OnOpen receives the ball, counts it
 * and fills the window through Show, which also stores the id that Equip needs. If a result page
 * is open, Equip goes on to the next song by clicking that page's button.
 */
#include "events/SketchRateWnd.h"

#include "content/Collection.h"
#include "content/Localize.h"
#include "content/StarBall.h"
#include "core/SoundNames.h"
#include "data/PlayerAccount.h"
#include "engine/object/Register.h"
#include "level_ui/SettlementWnd.h"
#include "level_ui/SettlementWndNew.h"
#include "music/Sounds.h"
#include "services/EventLog.h"
#include "ui/BallSigns.h"

REGISTER(SketchRateWnd)
const auto Windows::SketchRateWnd = ::SketchRateWnd::Name();

/// Returns the open result, or nullptr.
static Ref<ResultPage> Result() {
    if (auto result = SettlementWndNew::Instance()) return result;
    return SettlementWnd::Instance();
}

void SketchRateWnd::OnOpen() {
    btnClose->onClick = [this] { Close(); };
    btnEquip->onClick = [this] { Equip(); };
    if (!Result()) {
        btnEquip->text = "@equip";
        btnEquip->icon = "";
    }
    const auto* ball = StarBall::Receive();
    // The buttons already have their actions at this point, so the window can be closed even
    // without a ball.
    if (!ball) return;
    // Only the first two balls get a numbered event: `count` is 1, then 2, and 3 fails the check.
    // Equip reads the same number without raising it.
    if (const int count = ++PlayerAccount::starBallsReceived; count < 3)
        EventLog::AddForItem(fmt::format("show_nuskin_{}", count), Numbers::Text(ball->Id));
    EventLog::AddForItem("show_settlement_weaponreceive", Numbers::Text(ball->Id));
    Sounds::Play(SoundNames::unlock);
    Show(*ball, StarBall::Goal(), StarBall::StarsToGo());
}

void SketchRateWnd::Show(const WeaponData& ball, const WeaponData* next, int starsToGo) {
    ballId = ball.Id;
    icon->ball = ball.Model();
    starsText->text = Localize::Text("earned_with_stars", ball.SpecialNum);
    rank->Show(ball);
    nameText->text = "@" + ball.Name;
    buff->SetActive(BallSigns::ShowBuff(ball, *buffIcon, *buffText));
    // Comes after ShowBuff, which is handed the same text object, so this wording is the one that
    // stays.
    buffText->text = BallSigns::BuffText(ball);
    nextBall->object().SetActive(next != nullptr);
    nextText->SetActive(next != nullptr);
    if (!next) return;
    nextBall->ball = next->Model();
    nextText->text = Localize::Text("next_ball", starsToGo);
}

/// Uses the ball. After a run, the next song starts with it at once.
void SketchRateWnd::Equip() {
    Collection::Use({.kind = Reward::Ball, .id = ballId});
    EventLog::AddForItem("btn_settlement_weaponreceive", Numbers::Text(ballId));
    // Looked up before Close and kept for the click that follows it.
    const auto result = Result();
    if (const int count = PlayerAccount::starBallsReceived; result && count < 3)
        EventLog::AddForItem(fmt::format("btn_nuskin_{}", count), Numbers::Text(ballId));
    Close();
    if (result) result->btnNext[0]->Click();
}

void SketchRateWnd::ShowSample() {
    auto& balls = WeaponTable::Instance();
    Show(*balls.Find(4005), balls.Find(4008), 8);
}
