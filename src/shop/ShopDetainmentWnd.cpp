/*
 * Offers up to three balls together for one video. OnOpen starts the countdown and collects locked
 * balls, and OnValue puts a list of balls on the cards and keeps it in `offered`. Watch hands out
 * that same list when the video is paid, then closes the window.
 */
#include "shop/ShopDetainmentWnd.h"

#include "content/Collection.h"
#include "content/Localize.h"
#include "core/SoundNames.h"
#include "engine/object/Register.h"
#include "music/Sounds.h"
#include "services/EventLog.h"
#include "services/Video.h"
#include "ui/BallSigns.h"

REGISTER(OfferBall)
REGISTER(ShopDetainmentWnd)

void OfferBall::Show(const WeaponData& ball) {
    podium->Show(ball.Model());
    // Rank S gets the gold block, and every other rank the violet one.
    podium->block->sprite = Texture::Named(ball.SkinRank == "S" ? "backdrops/block-gold" : "backdrops/block-violet");
    light->glow = ("rank-" + ball.SkinRank).c_str();
    rank->Show(ball);
    nameText->text = Localize::Text(ball.Name);
    buff->SetActive(BallSigns::ShowBuff(ball, *buffIcon, *buffText));
}

void ShopDetainmentWnd::OnOpen() {
    EventLog::AddPlain("shop_offer_shown");
    btnGet->onClick = [this] { Watch(); };
    btnClose->onClick = [this] { Close(); };
    timeText->text = Calendar::LengthText(std::chrono::seconds(secondsLeft));
    After(1, [this] { Tick(); }, {.times = 0, .every = 1});
    std::vector<WeaponData*> locked;
    for (auto* ball : WeaponTable::Instance().All([](auto& row) { return !row.IsUnlocked(); }))
        if (locked.size() < card.size()) locked.push_back(ball);
    OnValue(locked);
}

void ShopDetainmentWnd::OnValue(const std::vector<WeaponData*>& balls) {
    // Pass at most three balls, one for each card, because Watch hands out the whole list.
    offered = balls;
    for (size_t i = 0; i < card.size(); ++i) {
        card[i]->SetActive(i < balls.size());
        if (i < balls.size()) card[i]->Show(*balls[i]);
    }
    // Happens when the player already owns every ball, so there is nothing left to offer.
    if (balls.empty()) Close();
}

/// Counts down. The offer stays open at 0, so that nobody has to hurry.
void ShopDetainmentWnd::Tick() {
    // Subtracts before it compares, so the first tick shows 119 seconds. Below 0 the text keeps
    // its last value.
    if (--secondsLeft >= 0) timeText->text = Calendar::LengthText(std::chrono::seconds(secondsLeft));
}

void ShopDetainmentWnd::Watch() {
    // The pay step holds its own copy of the list and doesn't touch the window. Only the closing
    // step uses `this`.
    Video::Ask(*this, RewardAdType::RewardGetAll, "last chance",
               {.pay =
                    [balls = offered] {
                        for (auto* ball : balls) Collection::Take({.kind = Reward::Ball, .id = ball->Id});
                        Sounds::Play(SoundNames::unlock);
                        EventLog::AddPlain("shop_offer_taken");
                    },
                .then = [this] { Close(); }});
}

void ShopDetainmentWnd::ShowSample() {
    auto& all = WeaponTable::Instance();
    OnValue({all.Find(4028), all.Find(4012), all.Find(4029)});
}
