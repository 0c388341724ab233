/*
 * Turns watched videos into diamonds or revive coins and shows the progress on a card. Watch asks
 * for the video, CountVideo counts it and gives the reward after the last one, and then UpdateShop
 * makes the cards draw their offers again. Watch and CountVideo are static, so ShopWnd's free
 * button can use them without a card.
 */
#include "shop/PromCard.h"

#include "content/Localize.h"
#include "content/Rewards.h"
#include "core/Messages.h"
#include "engine/object/Register.h"
#include "engine/ui/Touch.h"
#include "services/EventLog.h"
#include "services/Video.h"
#include "ui/FlyingIcons.h"

REGISTER(UIDiamondPromItem)
REGISTER(UIResPromItem)

static Reward::Kind KindOf(const InPurchaseData& offer) {
    return offer.dataType == ShopDataType::diamond ? Reward::Diamonds : Reward::ReviveCoins;
}

void PromCard::OnCreate() {
    btnWatch->onClick = [this] { Watch(*btnWatch, *shownOffer); };
    object().GetOrAdd<Touch>().onClick = [this](const Pointer&) { btnWatch->Click(); };
    Messages::UpdateShop.Add(*this, [this] {
        // The message can arrive before Show has set an offer.
        if (shownOffer) Show(*shownOffer);
    });
}

void PromCard::Show(const InPurchaseData& offer) {
    // Only the address is kept, so the offer must outlive the card. ShopWnd passes rows of
    // InPurchaseTable.
    shownOffer = &offer;
    treasure->treasure = offer.productID;
    amount->text = fmt::format("+{}", offer.amount);
    const auto& counter = ShopAdCounter::Instance();
    // An offer that costs 3 videos shows the number 3 at first and the counter's progress after
    // the first video. At a cost of 1 or less it reads as free.
    btnWatch->text = offer.cost <= 1                               ? "@free"
                     : counter.VideosWatched(offer.productID) == 0 ? Localize::Text("videos", int(offer.cost))
                                                                   : counter.Progress(offer.productID);
    hot->SetActive(offer.isHot || offer.originalCost > offer.cost);
}

bool PromCard::CountVideo(const InPurchaseData& offer) {
    const bool isLast = ShopAdCounter::Instance().CountVideo(offer.productID);
    if (isLast) Rewards::Give({KindOf(offer), offer.amount});
    return isLast;
}

void PromCard::Watch(const Control& from, const InPurchaseData& offer) {
    const auto kind = KindOf(offer);
    EventLog::Add(kind == Reward::Diamonds ? "btn_shop_addiamond" : "btn_shop_adrevivecoin");
    const auto type = kind == Reward::Diamonds ? RewardAdType::FreeDiamonds : RewardAdType::FreeReviveCoin;
    // Carries the result from the pay step to the next one. It is shared because both steps run
    // after this method may have returned.
    const auto wasPaid = std::make_shared<bool>(false);
    Video::Ask(from, type, "shop",
               {.pay = [&offer, wasPaid] { *wasPaid = CountVideo(offer); },
                .then =
                    [&from, kind, wasPaid] {
                        constexpr int iconCount = 4;
                        if (*wasPaid)
                            FlyingIcons::Instance().Fly(kind, iconCount, from.object().worldPosition(),
                                                        [] { Messages::UpdateResource(); });
                        // Sent even if more videos are needed, so that the button shows the new
                        // progress.
                        Messages::UpdateShop();
                    }});
}
