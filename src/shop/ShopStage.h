#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/Pop.h"
#include "ui/UIItemBase.h"
#include "world/BallLook.h"
#include "world/ShopModels.h"

enum class ShopPage { Balls, Looks, Offers };

/// What a page of the shop is about: the player's ball with all that it wears, or what videos bring.
class ShopStage final : public UIItemBase {
public:
    Ref<Pop> picture;
    Ref<BallModel> ball;
    Ref<BlockModel> block, mirror;
    Ref<TreasureModel> treasure;
    Ref<Text> nameText, wornText, currentBuff, nextBuff;
    Ref<Image> buffIcon;
    Ref<SceneObject> BuffDataShow;
    FIELDS(picture, ball, block, mirror, treasure, nameText, wornText, currentBuff, nextBuff, buffIcon, BuffDataShow)

    void Show(ShopPage page);

private:
    void PlaceBall();
    void ShowBuff();
    void ShowOffers();

    std::string shown; ///< all that is seen of it: it rises anew when that changes
};
