#pragma once
#include "data/ShopTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"
#include "world/ShopModels.h"

/// A card in the shop that offers diamonds or revive coins for one or more videos.
class PromCard : public UIItemBase {
public:
    Ref<TreasureModel> treasure;
    Ref<Text> amount;
    Ref<Button> btnWatch;
    Ref<SceneObject> hot;
    FIELDS(treasure, amount, btnWatch, hot)

    void Show(const InPurchaseData& offer);

    /// Counts a video for the offer. After the last one needed, gives the reward and returns true.
    static bool CountVideo(const InPurchaseData& offer);
    /// Shows the next video. After the last one needed, the reward flies from `from` to its counter.
    static void Watch(const Control& from, const InPurchaseData& offer);

protected:
    void OnCreate() override;

private:
    const InPurchaseData* shownOffer = nullptr;
};

class UIDiamondPromItem final : public PromCard {};
class UIResPromItem final : public PromCard {};
