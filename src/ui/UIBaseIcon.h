#pragma once
#include "data/Reward.h"
#include "data/SongTable.h"
#include "data/WeaponTable.h"
#include "engine/ui/Image.h"
#include "ui/UIItemBase.h"
#include "world/BallLook.h"
#include "world/ShopModels.h"

/// What an icon shows: an amount, such as 50 diamonds, or one thing from a table.
struct RewardIconData {
    Reward::Kind mIconType = Reward::Diamonds;
    int mId = 0;
    std::string mName; ///< text key for the kind of reward
    int mNum = 1;
    std::string mInfo;        ///< "+50", or the name of the thing
    std::string mIconImgName; ///< an icon, a model or a cover

    RewardIconData(Reward::Kind amountOf, int count);
    explicit RewardIconData(const WeaponData& ball);
    explicit RewardIconData(const BlockData& block);
    explicit RewardIconData(const SongData& song);
};

/// A small icon for a kind of reward, such as "gem" in "lilac".
struct RewardSign {
    const char *icon, *colour;
};
RewardSign SignOf(Reward::Kind kind);

/// Shows something that the player owns or gets, as large as its square.
///
///     UIItemBase::Create<UIBaseIcon>(holder)->SetIconData({Reward::Diamonds, 50}, 196);
class UIBaseIcon final : public UIItemBase {
public:
    Ref<Image> icon;
    Ref<BlockModel> block;
    Ref<BallModel> weaponObj;
    FIELDS(icon, block, weaponObj)

    void SetIconData(const RewardIconData& data, float width = 160);
};
