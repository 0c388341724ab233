#pragma once
#include "content/Collection.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Panel.h"
#include "ui/BallRank.h"
#include "ui/ComWeapon.h"
#include "world/ShopModels.h"

/// A card in the shop for a ball, a block set or an ornament. Has the buttons to get it or use it.
class EquipCard : public UIItemBase {
public:
    Ref<Panel> light;
    Ref<BallRank> rank;
    Ref<BallModel> ballModel;
    Ref<BlockModel> blockModel;
    Ref<Text> buffText, nameText, requirementText;
    Ref<Image> requirementIcon, buffIcon, checkMark;
    Ref<SceneObject> buffPanel, usedMark, requirement, unknownText, unlockEffect, limited, dot;
    Ref<UITryTime> loanTime;
    Ref<Button> btnEquip, btnCost, btnAds, btnBorrow, btnBuffUp, btnChristmas, btnClaim, btnInfo;
    Maybe<Button> btnUnequip;
    int ballId = 0; ///< id of the ball, if a template sets it
    FIELDS(light, rank, ballModel, blockModel, buffText, nameText, requirementText, requirementIcon, buffIcon,
           checkMark, buffPanel, usedMark, requirement, unknownText, unlockEffect, limited, dot, loanTime, btnEquip,
           btnCost, btnAds, btnBorrow, btnBuffUp, btnChristmas, btnClaim, btnInfo, btnUnequip, ballId)

    void Show(const Reward& what);
    void Show(const Collection::Piece& next, Way nextWay);
    const Collection::Piece& piece() const { return shownPiece; }

protected:
    void OnCreate() override;

private:
    void Refresh();
    void ShowBall();
    void ShowBlocks();
    void ShowWay();
    void ShowPrice();

    void OnClickCard();
    void Pay();
    void Improve();
    void OpenFestival();

    Collection::Piece shownPiece;
    Way way = Way::None;
};

/// A card for a ball or a block set.
class UIEquItem final : public EquipCard {};
/// A card that shows an ornament on the player's ball.
class UIShopSkinItem final : public EquipCard {};
