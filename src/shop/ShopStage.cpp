/*
 * Draws the top of the shop from the items in use, in a different form for each page. Show sets
 * models and texts for all pages, then lets ShowBuff or ShowReviveCoins fill the box that the
 * pages share. ShopWnd calls it on each refresh, so it must be cheap to repeat and must not
 * restart the animation without a change.
 */
#include "shop/ShopStage.h"

#include "content/Collection.h"
#include "content/Localize.h"
#include "data/PlayerAccount.h"
#include "engine/object/Register.h"
#include "ui/BallSigns.h"

REGISTER(ShopStage)

void ShopStage::Show(ShopPage page) {
    constexpr float secondsPerLanding = 0.7f;
    const bool isOffer = page == ShopPage::Offers;
    const auto used = Collection::PieceOf({.kind = Reward::Ball, .id = PlayerAccount::ballInUse});
    const auto blocks = Collection::PieceOf({.kind = Reward::Blocks, .id = PlayerAccount::blocksInUse});
    const auto ornaments = Collection::OrnamentModels();
    ball->object().SetActive(!isOffer);
    treasure->object().SetActive(isOffer);
    ball->ball = used.model;
    ball->wears = ornaments;
    // Reads the ball's model and ornaments, so both must be set before.
    PlaceBall();
    block->blocks = mirror->blocks = Blocks::SetNamed(blocks.model);
    // The block and its mirror get the same set and pace to stay in step. The pace is 0 on the
    // page of offers, where the ball is hidden.
    block->every = mirror->every = isOffer ? 0 : secondsPerLanding;

    nameText->text = Localize::Text(isOffer ? "offers_title" : used.name);
    std::string worn;
    for (auto& ornament : Collection::WornOrnaments())
        worn += (worn.empty() ? "" : " · ") + Localize::Text(ornament.name);
    // Two ornaments give "A · B" with the blocks' name on the next line. Without ornaments, the
    // blocks' name stands alone.
    if (!worn.empty()) worn += "\n";
    wornText->text = isOffer ? "@offers_info" : worn + Localize::Text(blocks.name);
    buffs->SetActive(page != ShopPage::Looks);
    // Must come after the lines above, because it replaces the worn text and hides the box again
    // if the ball has no buff.
    if (page == ShopPage::Balls) ShowBuff();
    if (isOffer) ShowReviveCoins();

    const auto now = fmt::format("{} {} {} {}", int(page), used.model, ornaments, blocks.model);
    // Stores the new state and compares the old one, so a refresh that changes nothing on the
    // stage doesn't replay the animation.
    if (std::exchange(shownState, now) != now) picture->Play();
}

/// Puts the ball on the block, scaled so that it has room to hop with its ornaments.
void ShopStage::PlaceBall() {
    constexpr float bottom = -82, top = 182, maxScale = 116, ornamentHeight = 0.5f;
    const vec2 reach = BallLook::Named(ball->ball)->reach;
    const float height = reach.x + reach.y + ball->hopHeight + (ball->wears.empty() ? 0 : ornamentHeight);
    // The room is 264 high. A total height of 3 gives a scale of 88, while a height of 2 would
    // give 132 and is held at 116.
    const float scale = std::min((top - bottom) / height, maxScale);
    ball->object().scale = vec3(scale);
    // Raises the ball by its scaled reach below the origin, so that its lowest point rests on
    // `bottom`. A reach of 0.5 at scale 88 puts the origin at -38.
    ball->object().position.y = bottom + scale * reach.x;
}

void ShopStage::ShowBuff() {
    const auto* used = WeaponTable::Instance().Find(PlayerAccount::ballInUse);
    const bool hasBuff = used && BallSigns::ShowBuff(*used, *buffIcon, *currentBuff);
    buffs->SetActive(hasBuff);
    wornText->text = hasBuff ? BallSigns::BuffText(*used) : "@in_use";
    if (hasBuff) nextBuff->text = used->IsUnlocked() ? BallSigns::NextBuffText(*used) : ""; // loans can't be upgraded
}

/// Shows the number of revive coins, in the box that the page of balls uses for the ball's buff.
void ShopStage::ShowReviveCoins() {
    buffIcon->icon = "coin";
    buffIcon->colour = Style::Colour("gold");
    currentBuff->text = Format("{0:#,0}", *PlayerAccount::reviveCoins);
    nextBuff->text = "@revive_coins";
}
