/*
 * Shows one ball in the list as owned, claimable or locked, and lets the player claim or equip it.
 * Everything visible is set in Show, so a new level, another language and a taken ball all just
 * call it again with the remembered ball.
 */
#include "home/UIInsertItem.h"

#include "content/Collection.h"
#include "content/Languages.h"
#include "content/Localize.h"
#include "core/SoundNames.h"
#include "data/PlayerAccount.h"
#include "data/Terms.h"
#include "engine/object/Register.h"
#include "engine/ui/Touch.h"
#include "music/Sounds.h"
#include "services/EventLog.h"

REGISTER(UIInsertItem)

void UIInsertItem::OnCreate() {
    btnGet->onClick = [this] { TakeBall(); };
    object().GetOrAdd<Touch>().onClick = [this](const Pointer&) {
        // A press anywhere on the card counts as one on the button, but a locked card has no
        // button and ignores it.
        if (btnGet->isShown()) btnGet->Click();
    };
    PlayerAccount::level.Follow(*this, [this](int) {
        // These can fire before the first Show, when there is no ball yet.
        if (shownBall) Show(*shownBall);
    });
    Languages::Changed().Add(*this, [this] {
        if (shownBall) Show(*shownBall);
    });
}

void UIInsertItem::Show(const WeaponData& ball) {
    constexpr float marginAtButton = 276, marginAtLock = 132;
    // Only the address is kept, so the ball must outlive the card.
    shownBall = &ball;
    const int level = TermsOf(ball).level;
    // An owned ball counts as reached even if the player's level is below its own.
    const bool isOwned = ball.IsUnlocked(), isReached = isOwned || PlayerAccount::level >= level;
    ballModel->ball = ball.Model();
    nameText->text = Localize::Text(ball.Name);
    infoText->text = Localize::Text("info_" + ball.Model());
    unlockText->text = Localize::Text("ball_level_needed", level);
    lockCount->text = Numbers::Text(level);
    unlockText->SetActive(!isReached);
    lock->SetActive(!isReached);
    btnGet->SetActive(isReached);
    btnGet->text = isOwned ? "@equip" : "@claim";
    Rect::Of(*words)->right = isReached ? marginAtButton : marginAtLock;
}

void UIInsertItem::TakeBall() {
    // Asked before taking the ball, so that the sound belongs to a claim and not to equipping.
    if (!shownBall->IsUnlocked()) Sounds::Play(SoundNames::unlock);
    Collection::Take({.kind = Reward::Ball, .id = shownBall->Id});
    EventLog::Add("btn_main_future", {{"ball", shownBall->Id}});
    Show(*shownBall);
}
