/*
 * Shows a ball with the player's ornaments and, while the ball is on loan, a countdown that ends
 * the loan and updates the shop at zero.
 */
#include "ui/ComWeapon.h"

#include "core/Daily.h"
#include "core/Messages.h"
#include "engine/object/Register.h"

REGISTER(UITryTime)
REGISTER(ComWeapon)

void UITryTime::Show(const Collection::Piece& piece) {
    shownAt = Daily::UniversalNow();
    loanLeft = piece.loanLeft;
    SetActive(!piece.isOwned && piece.loanLeft.count() > 0);
    OnFrame();
}

void UITryTime::OnFrame() {
    const auto left = Daily::TimeLeft(shownAt, loanLeft, Daily::UniversalNow());
    timeText->text = Calendar::LengthText(left);
    // Pieces that aren't on loan are already inactive here, so `Show` can't end a loan for them.
    if (left.count() > 0 || !object().isActive()) return;
    SetActive(false);
    Collection::EndLoan();
    Messages::UpdateShop(); // cards can offer the loan again
}

void ComWeapon::Show(const WeaponData& ball) {
    ballModel->ball = ball.Model();
    ballModel->wears = Collection::OrnamentModels();
    loanTime->Show(Collection::PieceOf({.kind = Reward::Ball, .id = ball.Id}));
}
