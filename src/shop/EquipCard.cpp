/*
 * Draws one shop card and handles its buttons. `Show` stores the item together with the way to get
 * it, and the other methods read both to choose the model, marks, buttons and prices. The handlers
 * mostly change `Collection` or open a window and don't redraw the card themselves. Instead, the
 * card listens for shop updates, diamonds and language changes, and `Refresh` then looks up the
 * item again and shows it.
 */
#include "shop/EquipCard.h"

#include "content/Collection.h"
#include "content/Languages.h"
#include "content/Localize.h"
#include "content/ShopOffers.h"
#include "content/StarTask.h"
#include "core/Messages.h"
#include "core/SoundNames.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "engine/object/Register.h"
#include "engine/ui/Touch.h"
#include "music/Sounds.h"
#include "services/EventLog.h"
#include "services/Video.h"
#include "shop/GemNotEnoughWnd.h"
#include "shop/Loans.h"
#include "shop/TryWeaponTipsWnd.h"
#include "ui/BallSigns.h"
#include "ui/HintBoxWnd.h"

REGISTER(UIEquItem)
REGISTER(UIShopSkinItem)

/// Returns true if the player can still get the item. In the enum `Way`, all such cases come after `Use`.
static bool IsStillToGet(Way way) { return way > Way::Use; }

void EquipCard::OnCreate() {
    btnEquip->onClick = [this] { Collection::Use(shownPiece.what); };
    btnClaim->onClick = [this] {
        Sounds::Play(SoundNames::unlock);
        Collection::Take(shownPiece.what);
    };
    btnCost->onClick = [this] { Pay(); };
    btnAds->onClick = btnBorrow->onClick = [this] { Loans::Watch(*this, shownPiece.what); };
    btnBuffUp->onClick = [this] { Improve(); };
    btnChristmas->onClick = [this] { OpenFestival(); };
    // Looks the id up among the balls, which works because `ShowWay` shows this button only for
    // balls.
    btnInfo->onClick = [this] { TryWeaponTipsWnd::Open(WeaponTable::Instance().Find(shownPiece.what.id)); };
    if (btnUnequip) btnUnequip->onClick = [this] { Collection::TakeOff(shownPiece.what); };
    object().GetOrAdd<Touch>().onClick = [this](const Pointer&) { OnClickCard(); };

    Messages::UpdateShop.Add(*this, [this] { Refresh(); });
    PlayerAccount::diamonds.Follow(*this, [this](int) { Refresh(); });
    Languages::Changed().Add(*this, [this] { Refresh(); });
    // Cards placed by a template fill themselves. Others stay empty until `Show` is called.
    if (ballId > 0) Show({.kind = Reward::Ball, .id = ballId});
}

void EquipCard::Show(const Reward& what) {
    const auto next = Collection::PieceOf(what);
    Show(next, Collection::WayTo(next));
}

void EquipCard::Refresh() {
    // A card that hasn't been given an item yet can already receive messages.
    if (shownPiece.what.id == 0) return;
    // Has to be read before `Show` replaces `shownPiece`. The effect plays only if the item went
    // from not owned to owned in this refresh.
    const bool wasOwned = shownPiece.isOwned;
    Show(shownPiece.what);
    if (wasOwned || !shownPiece.isOwned) return;
    // Switched off first, so that an effect still active from before is switched on anew.
    unlockEffect->SetActive(false);
    unlockEffect->SetActive(true);
}

void EquipCard::Show(const Collection::Piece& next, Way nextWay) {
    shownPiece = next;
    // Set before the calls below, because `ShowBall` and `ShowWay` depend on it. The name is also
    // written first, since `ShowBall` replaces it for unknown balls.
    way = nextWay;
    nameText->text = Localize::Text(shownPiece.name);
    switch (shownPiece.what.kind) {
    case Reward::Ball: ShowBall(); break;
    case Reward::Blocks: ShowBlocks(); break;
    default:
        // An ornament has no ball of its own, so it's shown on the one the player is using.
        ballModel->ball = Collection::PieceOf({.kind = Reward::Ball, .id = PlayerAccount::ballInUse}).model;
        ballModel->wears = shownPiece.model;
    }
    limited->SetActive(shownPiece.isLimited && way != Way::Unknown);
    ShowWay();
    loanTime->Show(shownPiece);
}

void EquipCard::ShowBall() {
    constexpr float scale = 78, maxHeight = 1.2f;
    const WeaponData& ball = *WeaponTable::Instance().Find(shownPiece.what.id);
    const bool isUnknown = way == Way::Unknown;
    ballModel->ball = ball.Model();
    ballModel->unknown = isUnknown;
    // Shrinks tall balls but never enlarges small ones. With a reach of 1.5 the factor is 1.2 /
    // 1.5 = 0.8, so the scale is 62.4. With a reach of 1 it stays 78.
    ballModel->object().scale = vec3(scale * std::min(1.0f, maxHeight / BallLook::Named(ball.Model())->reach.y));
    if (isUnknown) nameText->text = "@unknown_ball";
    unknownText->SetActive(isUnknown);
    rank->SetActive(!isUnknown);
    rank->Show(ball);
    light->glow = ("rank-" + ball.SkinRank).c_str();
    // For an unknown ball, `ShowBuff` isn't even called, so its icon and number aren't written.
    buffPanel->SetActive(!isUnknown && BallSigns::ShowBuff(ball, *buffIcon, *buffText));
}

void EquipCard::ShowBlocks() {
    constexpr int hues = 3;
    // `ShowBall` doesn't switch the models back, so a card that has shown a block set should keep
    // to block sets.
    ballModel->object().SetActive(false);
    blockModel->object().SetActive(true);
    blockModel->blocks = Blocks::SetNamed(shownPiece.model);
    // Neighbouring ids get different hues: the default set has hue 0, the next two have 1 and 2,
    // then it starts again. Ids must not be below `Default`, or the result could be negative.
    blockModel->hue = (shownPiece.what.id - BlockData::Default) % hues;
    blockModel->every = shownPiece.isUsed ? 2 : 0;
    rank->SetActive(false);
    buffPanel->SetActive(false);
}

void EquipCard::ShowWay() {
    const bool isOrnament = shownPiece.what.kind == Reward::Ornament;
    object().Get<Panel>()->kind = shownPiece.isUsed ? "ball-used" : way == Way::Use ? "ball-owned" : "ball-locked";
    ballModel->hops = shownPiece.isUsed;
    // A used ball or block set gets its own mark. Used ornaments share the check mark with items
    // that can be improved.
    usedMark->SetActive(way == Way::InUse && !isOrnament);
    checkMark->SetActive(way == Way::Improve || (way == Way::InUse && isOrnament));
    if (btnUnequip) btnUnequip->SetActive(shownPiece.isUsed);
    btnEquip->SetActive(way == Way::Use);
    btnBuffUp->SetActive(way == Way::Improve);
    btnAds->SetActive(way == Way::Watch);
    btnClaim->SetActive(way == Way::Take);
    btnChristmas->SetActive(way == Way::Festival);
    const bool isMarked = shownPiece.what.kind == Reward::Ball && shownPiece.what.id == ShopOffers::markedBall;
    // The festival dot stays until the player has followed that way once for this item. Otherwise
    // the dot marks the one ball chosen by `ShopOffers`, as long as it can still be obtained.
    dot->SetActive(way == Way::Festival ? !ShopOffers::hasSeenFestivalWay[shownPiece.what.id]
                                        : isMarked && IsStillToGet(way));
    requirement->SetActive(way == Way::Wait);
    // Stars take precedence. Only an item without a star requirement shows a lock and the level it
    // needs.
    const int stars = StarTask::StarsFor(shownPiece.what.id);
    requirementIcon->icon = stars > 0 ? "star" : "lock";
    requirementText->text = stars > 0 ? Numbers::Text(stars) : Localize::Text("level_needed", shownPiece.terms.level);
    btnCost->SetActive(way == Way::Buy || way == Way::BuyOrBorrow);
    const bool canBorrow = way == Way::Borrow || way == Way::BuyOrBorrow;
    btnBorrow->SetActive(canBorrow);
    const bool isOnLoan = shownPiece.loanLeft.count() > 0;
    btnInfo->SetActive((canBorrow || isOnLoan) && shownPiece.what.kind == Reward::Ball);
    ShowPrice();
}

/// Shows the price and the number of videos on the buttons. Prices that the player can't afford are dimmed. If a card
/// has both buttons, the one for the video only has room for an icon.
void EquipCard::ShowPrice() {
    btnCost->text = Format("{0:#,0}", shownPiece.terms.price);
    // A dimmed button still reacts. `Pay` then fails and opens the window that shows how to get
    // more diamonds.
    btnCost->fill = PlayerAccount::diamonds >= shownPiece.terms.price ? "secondary" : "glass";
    // With 1 of 3 videos watched, the text is "1/3". A single video needs no count.
    btnAds->text = shownPiece.terms.videos > 1 ? fmt::format("{}/{}", shownPiece.videosWatched, shownPiece.terms.videos)
                                               : "@unlock";
    btnBorrow->text = Localize::Text("try", shownPiece.videosWatched, shownPiece.terms.videos);
    if (way != Way::BuyOrBorrow) return;
    btnCost->letters = "strong";
    btnBorrow->text = "";
    btnBorrow->rect().width = 96;
    btnBorrow->padding = 0;
}

/// Uses the item if the player owns it, and takes it if they have earned it. Otherwise shows how to get it.
void EquipCard::OnClickCard() {
    if (way == Way::Unknown) {
        const bool canBeSurprise = WeaponTable::Instance().Find(shownPiece.what.id)->Weight > 0;
        return HintBoxWnd::Show(canBeSurprise ? "@unknown_ball_info" : "@unknown_where");
    }
    // At most one of the two is shown, since each belongs to a different `way`. Clicking the
    // button itself keeps its handler the only place for the action.
    for (auto& button : {btnEquip, btnClaim})
        if (button->isShown()) return button->Click();
    if (IsStillToGet(way)) GemNotEnoughWnd::Open(shownPiece.what);
}

void EquipCard::Pay() {
    const bool wasPaid = Collection::Buy(shownPiece.what);
    // Logged for failed attempts too, with the result in `paid`.
    EventLog::AddForItem("btn_shop_diamondunlock", shownPiece.model, {{"paid", wasPaid}});
    if (wasPaid)
        Sounds::Play(SoundNames::unlock);
    else
        GemNotEnoughWnd::Open(shownPiece.what);
}

void EquipCard::Improve() {
    EventLog::AddForItem("btn_weapon_lvup", shownPiece.model);
    // Keeps a copy of the item, so the reward goes to the right one even if the card shows
    // something else by then.
    Video::Ask(*this, RewardAdType::UnlockEquip, "bonus", {.pay = [what = shownPiece.what] {
        Collection::Improve(what);
        EventLog::AddForItem("btn_weapon_lvup_success", Collection::PieceOf(what).model);
    }});
}

void EquipCard::OpenFestival() {
    ShopOffers::hasSeenFestivalWay[shownPiece.what.id] = true;
    // Nothing here triggers a refresh, so the dot is hidden directly. The flag keeps it hidden the
    // next time `ShowWay` runs.
    dot->SetActive(false);
    Windows::XmasGiftWnd.Open();
}
