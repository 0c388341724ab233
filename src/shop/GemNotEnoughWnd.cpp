/*
 * Shows one item with its price and the ways to get it. `OnValue` runs the steps in a fixed order:
 * `ShowItem` finds the price, `ShowBuff` adds the bonus of a ball, and `ShowDiamonds` compares the
 * price with the balance and sets the buttons. The progress bars come last, since they depend on
 * both. Watching a video updates the diamonds in place, while buying closes the window first and
 * then hands the item to the code for its kind.
 */
#include "shop/GemNotEnoughWnd.h"

#include "content/Covers.h"
#include "content/Languages.h"
#include "content/Localize.h"
#include "content/Rewards.h"
#include "content/ShopOffers.h"
#include "content/StarTask.h"
#include "core/Messages.h"
#include "core/SoundNames.h"
#include "data/PlayerAccount.h"
#include "engine/object/Register.h"
#include "flow/SongStarter.h"
#include "music/Sounds.h"
#include "services/EventLog.h"
#include "services/Video.h"
#include "shop/Loans.h"
#include "shop/ShopWnd.h"
#include "ui/BallSigns.h"
#include "ui/FlyingIcons.h"

REGISTER(GemNotEnoughWnd)
const auto Windows::GemNotEnoughWnd = ::GemNotEnoughWnd::Name();

void GemNotEnoughWnd::OnOpen() {
    btnAds->onClick = [this] { Watch(); };
    btnBuy->onClick = [this] { Buy(); };
    btnBorrow->onClick = [this] { Loans::Watch(*this, wanted, [this] { Close(); }); };
    btnCancel->onClick = btnClose->onClick = [this] { Close(); };
    // Showing the same item again rewrites all translated texts.
    Languages::Changed().Add(*this, [this] { OnValue(wanted); });
}

void GemNotEnoughWnd::OnValue(const Reward& what) {
    wanted = what;
    ShowItem();
    ShowBuff();
    ShowDiamonds();
    // Needs the price from `ShowItem`, so it can't move above that call.
    diamonds->SetActive(price > PlayerAccount::diamonds);
    // Items that aren't for sale have price 0, and the 1 avoids dividing by it.
    const float needed = float(std::max(price, 1));
    owned->value = std::min(float(*PlayerAccount::diamonds) / needed, 1.0f);
    // Shows where one more video would lead. With 549 diamonds and a price of 600, `owned` is
    // 0.915 and `missing` is 609 / 600, limited to 1. Without the video button it's 0.
    missing->value = btnAds->isShown() ? std::min(float(PlayerAccount::diamonds + diamondsPerVideo) / needed, 1.0f) : 0;
}

void GemNotEnoughWnd::ShowItem() {
    const bool isSurprise = wanted.kind == Reward::Ball && wanted.id == 0;
    surprise->SetActive(isSurprise);
    ballArea->SetActive(!isSurprise && (wanted.kind == Reward::Ball || wanted.kind == Reward::Ornament));
    blockArea->SetActive(wanted.kind == Reward::Blocks);
    songArea->SetActive(wanted.kind == Reward::Song);
    if (wanted.kind == Reward::Song) {
        // The id must belong to a listed song.
        const SongData& song = *SongTable::Instance().FindListed(wanted.id);
        price = TermsOf(song).price;
        cover->sprite = Covers::Get(song.Cover);
        nameText->text = song.Name;
        infoText->text = song.Author;
        return;
    }
    const auto piece = Collection::PieceOf(wanted);
    // The surprise ball has a fixed price and no way of its own. For other items, `ShowWay` sets
    // the price.
    if (isSurprise)
        price = ShopOffers::surprisePrice;
    else
        ShowWay(piece);
    nameText->text = Localize::Text(isSurprise ? "surprise_ball" : piece.name);
    infoText->text = Localize::Text(isSurprise ? "surprise_info" : piece.info);
    blockModel->blocks = Blocks::SetNamed(piece.model);
    const bool isBall = wanted.kind == Reward::Ball;
    // A ball is shown without ornaments. An ornament is shown on the ball in use.
    ballModel->ball =
        isBall ? piece.model : Collection::PieceOf({.kind = Reward::Ball, .id = PlayerAccount::ballInUse}).model;
    ballModel->wears = isBall ? "" : piece.model;
}

void GemNotEnoughWnd::ShowBuff() {
    // Without a ball, both the rank and the bonus are hidden.
    const auto* ball = wanted.kind == Reward::Ball ? WeaponTable::Instance().Find(wanted.id) : nullptr;
    rank->SetActive(ball != nullptr);
    if (ball) rank->Show(*ball);
    const bool hasBuff = ball && BallSigns::ShowBuff(*ball, *buffIcon, *buffText);
    bonus->SetActive(hasBuff);
    if (!hasBuff) return;
    buffText->text = BallSigns::BuffText(*ball); // replaces the bare number, since there is room for a full text
    nextBuff->text = BallSigns::NextBuffText(*ball);
}

void GemNotEnoughWnd::ShowWay(const Collection::Piece& piece) {
    const Way way = Collection::WayTo(piece);
    const bool canBorrow = way == Way::Borrow || way == Way::BuyOrBorrow;
    // Ways that don't cost diamonds give 0. `ShowDiamonds` then counts the balance as enough and
    // shows neither the buy button nor the video for diamonds.
    price = way == Way::Buy || way == Way::BuyOrBorrow ? piece.terms.price : 0;
    // One button serves both cases: borrowing the item for a while, or unlocking it with videos.
    btnBorrow->SetActive(canBorrow || way == Way::Watch);
    btnBorrow->text = canBorrow ? "@borrow" : "@unlock";
    btnCancel->SetActive(way != Way::BuyOrBorrow); // with two other buttons, the cross is enough to close the window
    const bool isFestival = way == Way::Festival;
    wayText->SetActive(canBorrow || isFestival || way == Way::Wait);
    const int stars = StarTask::StarsFor(piece.what.id);
    // The first case that fits wins, and the level is what remains. The text is written even if
    // the label is hidden.
    wayText->text = canBorrow    ? BallSigns::LoanText(piece)
                    : isFestival ? Localize::Text("ball_snowflakes_needed", piece.terms.snowflakes)
                    : stars > 0  ? Localize::Text("ball_stars_needed", stars)
                                 : Localize::Text("ball_level_needed", piece.terms.level);
}

void GemNotEnoughWnd::ShowDiamonds() {
    const int has = PlayerAccount::diamonds;
    // With 549 diamonds and a price of 600, the title names the missing 51 and the video button
    // appears. From 600 on, the buy button takes its place.
    const bool isEnough = has >= price;
    title->text = isEnough ? "@enough_now" : Localize::Text("song_diamonds_missing", price - has);
    gemText->text = Localize::Text("missing_diamonds", Format("{0:#,0}", has), Format("{0:#,0}", price));
    btnAds->SetActive(!isEnough);
    videoText->text = fmt::format("+{}", diamondsPerVideo);
    btnBuy->text = Format("{0:#,0}", price);
    btnBuy->SetActive(isEnough && price > 0);
    // Has to come after the buttons are set. `btnBorrow` was already set by `ShowWay`. If there is
    // nothing to choose, the last button reads as a plain OK.
    const bool isOffer = btnAds->isShown() || btnBuy->isShown() || btnBorrow->isShown();
    btnCancel->text = isOffer ? "@not_now" : "@ok";
}

void GemNotEnoughWnd::Watch() {
    EventLog::Add("btn_shop_addiamond");
    Video::Ask(*this, RewardAdType::FreeDiamonds, "missing diamonds",
               {.pay = [] { Rewards::Give({Reward::Diamonds, diamondsPerVideo}); },
                .then =
                    [this] {
                        constexpr int iconCount = 8;
                        constexpr float fillSeconds = 0.6f;
                        // Run again with the new balance, so the buy button appears once there are
                        // enough diamonds.
                        ShowDiamonds();
                        // The price can't be 0 here, because the video button shows only while the
                        // price is above the balance.
                        const float needed = float(price), has = float(*PlayerAccount::diamonds);
                        Tween::To(*owned, owned->value, std::min(has / needed, 1.0f), fillSeconds);
                        // Stays one video ahead of the `owned` bar, as in `OnValue`.
                        Tween::To(*missing, missing->value, std::min((has + diamondsPerVideo) / needed, 1.0f),
                                  fillSeconds);
                        FlyingIcons::Instance().Fly(Reward::Diamonds, iconCount, gemRoot->worldPosition(),
                                                    [] { Messages::UpdateResource(); });
                    }});
}

void GemNotEnoughWnd::Buy() {
    // Copied before `Close`, so the steps below don't rely on the window's own field for the item.
    const Reward bought = wanted;
    Close();
    // Has to be checked first. Without an id there is no particular ball that `Collection` could
    // sell.
    if (bought.kind == Reward::Ball && bought.id == 0) return ShopWnd::BuySurprise();
    if (bought.kind != Reward::Song) {
        if (Collection::Buy(bought)) Sounds::Play(SoundNames::unlock);
        return;
    }
    // Passes on the price that was shown to the player.
    SongStarter::Buy(*SongTable::Instance().FindListed(bought.id), price);
}

void GemNotEnoughWnd::ShowSample() {
    constexpr struct {
        std::string_view state;
        int diamonds;
        Reward what;
    } samples[] = {
        {"", 549, {.kind = Reward::Ball, .id = 4002}},           {"far", 549, {.kind = Reward::Ball, .id = 4005}},
        {"enough", 1200, {.kind = Reward::Song, .id = 1004}},    {"look", 12400, {.kind = Reward::Ball, .id = 4008}},
        {"festival", 12400, {.kind = Reward::Ball, .id = 4035}}, {"surprise", 1420, {.kind = Reward::Ball}}};
    // Set before `OnValue`, because the way to get a festival item depends on the calendar.
    if (SampleState() == "festival") Calendar::Set(Calendar::At(2026, 12, 10));
    for (auto& sample : samples) {
        if (sample.state != SampleState()) continue;
        // The balance comes first, since `OnValue` reads it for the title, buttons and bars.
        PlayerAccount::diamonds = sample.diamonds;
        OnValue(sample.what);
    }
}
