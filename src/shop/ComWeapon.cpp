/*
 * Shows a ball with its ornament and, if it's lent, a countdown. The countdown is refreshed by
 * `OnFrame`, which ends the trial and tells the shop when time is up.
 */
#include "shop/ComWeapon.h"

#include "core/Messages.h"

REGISTER(UITryTime)
REGISTER(ComWeapon)

std::string UITryTime::Written(std::chrono::seconds left) {
    // 125 seconds become "2:05".
    return fmt::format("{}:{:02}", left.count() / 60, left.count() % 60);
}

void UITryTime::Show(const Collection::Piece& piece) {
    end = Calendar::Now() + piece.left;
    SetActive(!piece.isOwned && piece.left.count() > 0);
    OnFrame();
}

void UITryTime::OnFrame() {
    const auto left = end - Calendar::Now();
    timeText->text = Written(std::max(left, std::chrono::seconds(0)));
    // `Show` also calls this for balls that aren't lent. Their label is inactive, so they don't
    // end a trial here.
    if (left.count() > 0 || !object().active()) return;
    SetActive(false);
    Collection::EndTrial();
    Messages::UpdateShop(); // it can be lent again
}

void ComWeapon::Show(const WeaponData& ball) {
    baseIcon->ball = ball.Model();
    baseIcon->wears = Collection::Ornament();
    tryTimeObj->Show(Collection::Of({.kind = Reward::Ball, .id = ball.Id}));
}
