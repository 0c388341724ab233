#pragma once
#include "data/ShopTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"
#include "world/ShopModels.h"

/// Diamonds or revive coins for videos. Where it takes several, they are counted.
class PromCard : public UIItemBase {
public:
    Ref<TreasureModel> treasure;
    Ref<Text> amount;
    Ref<Button> btnWatch;
    Ref<SceneObject> hot;
    FIELDS(treasure, amount, btnWatch, hot)

    void Show(const InPurchaseData& offer);

    /// One video more towards it; the last one pays. True then.
    static bool Watched(const InPurchaseData& offer);
    /// Asks for that video. What it brings flies from this place to its counter.
    static void Watch(const Control& from, const InPurchaseData& offer);

protected:
    void OnCreate() override;

private:
    const InPurchaseData* shownOffer = nullptr;
};

class UIDiamondPromItem final : public PromCard {};
class UIResPromItem final : public PromCard {};
