#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/Pop.h"
#include "ui/UIItemBase.h"
#include "world/BallLook.h"
#include "world/ShopModels.h"

enum class ShopPage { Balls, Looks, Offers };

/// The top of a shop page: the player's ball with its ornaments, or a heap of diamonds.
class ShopStage final : public UIItemBase {
public:
    Ref<Pop> picture;
    Ref<BallModel> ball;
    Ref<BlockModel> block, mirror;
    Ref<TreasureModel> treasure;
    Ref<Text> nameText, wornText, currentBuff, nextBuff;
    Ref<Image> buffIcon;
    Ref<SceneObject> buffs;
    FIELDS(picture, ball, block, mirror, treasure, nameText, wornText, currentBuff, nextBuff, buffIcon, buffs)

    void Show(ShopPage page);

private:
    void PlaceBall();
    void ShowBuff();
    void ShowReviveCoins();

    std::string shownState; ///< page and items on the stage; when they change, the animation plays again
};
