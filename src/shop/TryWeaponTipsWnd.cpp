/*
 * Lets the player borrow a ball for a video and keep it after enough of them. The ball comes
 * either from ShopOffers when the window opens or from the caller through OnValue, and both ways
 * end in Offer, which fills the parts that stay the same. Refresh draws what changes, such as
 * progress and loan time, and runs again on shop and language messages.
 */
#include "shop/TryWeaponTipsWnd.h"

#include "content/Collection.h"
#include "content/Languages.h"
#include "content/Localize.h"
#include "content/ShopOffers.h"
#include "core/Messages.h"
#include "core/SoundNames.h"
#include "engine/object/Register.h"
#include "flow/Arrivals.h"
#include "music/Sounds.h"
#include "services/EventLog.h"
#include "services/Video.h"
#include "ui/BallSigns.h"

REGISTER(TryWeaponTipsWnd)

void TryWeaponTipsWnd::OnOpen() {
    EventLog::Add("show_trialweapon");
    btnBorrow->onClick = [this] { Watch(); };
    btnLater->onClick = btnClose->onClick = [this] { OnBack(); };
    Messages::UpdateShop.Add(*this, [this] { Refresh(); });
    Languages::Changed().Add(*this, [this] { Refresh(); });
    if (const auto* ball = WeaponTable::Instance().Find(ShopOffers::LoanOffer())) Offer(ball);
}

void TryWeaponTipsWnd::OnActive() {
    // Only an offer made at home counts as shown, not a ball whose details the player opened.
    if (isGreeting) ShopOffers::loanOfferedAt = Calendar::Now();
}

/// Closes the window. Players who didn't want the loan that home offered aren't asked again for a week.
void TryWeaponTipsWnd::OnBack() {
    // Refresh hides the borrow button while a loan runs. Closing the window during a loan
    // therefore doesn't count as turning it down.
    if (isGreeting && btnBorrow->isShown()) Arrivals::HideForAWeek(Name());
    Close();
}

void TryWeaponTipsWnd::OnValue(WeaponData* ball) {
    isGreeting = false;
    Offer(ball);
}

void TryWeaponTipsWnd::Offer(const WeaponData* ball) {
    offeredBall = ball;
    // `offeredBall` is already null here, so a later message makes Refresh return early.
    if (!ball) return Close();
    viewer->ball = ball->Model();
    viewer->wears = Collection::OrnamentModels();
    viewer->blocks = Blocks::SetNamed(Collection::BlocksInUse().Info);
    rank->Show(*ball);
    Refresh();
}

void TryWeaponTipsWnd::Refresh() {
    if (!offeredBall) return;
    const auto piece = Collection::PieceOf({.kind = Reward::Ball, .id = offeredBall->Id});
    nameText->text = Localize::Text(piece.name);
    infoText->text = Localize::Text(piece.info);
    triesText->text = BallSigns::LoanText(piece);
    // One of 3 videos moves the bar to a third, starting from its present value. The maximum
    // avoids a division by zero for a ball with no videos in its terms.
    Tween::To(*tries, tries->value, float(piece.videosWatched) / float(std::max(piece.terms.videos, 1)), 0.4f);
    const bool isLent = piece.loanLeft.count() > 0;
    // During a loan both buttons give way to the countdown.
    btnBorrow->SetActive(!isLent);
    btnLater->SetActive(!isLent);
    countdown->Show(piece);
}

void TryWeaponTipsWnd::Watch() {
    EventLog::Add("btn_trialweapon_try");
    Video::Ask(*this, RewardAdType::UnlockEquip, "trial",
               {.pay =
                    [ball = offeredBall] {
                        Collection::CountVideo({.kind = Reward::Ball, .id = ball->Id});
                        EventLog::Add("btn_trialweapon_try_success");
                        // Earlier videos only lend the ball, so the unlock event and sound are
                        // left for the last one.
                        if (!ball->IsUnlocked()) return;
                        EventLog::Add("unlock_trialweapon");
                        Sounds::Play(SoundNames::unlock);
                    },
                .then =
                    [this] {
                        // After any other video the window stays open and can show the loan.
                        if (offeredBall->IsUnlocked()) Close();
                    }});
}

void TryWeaponTipsWnd::ShowSample() {
    // Other states keep the ball offered by OnOpen. Counting one video makes it lent, which needs
    // an offer to be there.
    if (SampleState() != "lent") return;
    Collection::CountVideo({.kind = Reward::Ball, .id = offeredBall->Id});
}
