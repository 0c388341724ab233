#pragma once
#include "data/Reward.h"
#include "data/SongTable.h"
#include "data/WeaponTable.h"
#include "engine/ui/Image.h"
#include "ui/UIItemBase.h"
#include "world/BallLook.h"
#include "world/ShopModels.h"

/// What an icon shows: an amount, such as 50 diamonds, or a single item, such as a ball.
struct RewardIcon {
    Reward::Kind kind = Reward::Diamonds;
    int id = 0;
    std::string kindName; ///< text key for diamonds, revive coins and balls; otherwise empty
    int count = 1;
    std::string label; ///< "+50", or the name of the item
    std::string image; ///< name of an icon, a model or a cover

    RewardIcon(Reward::Kind kind, int count);
    explicit RewardIcon(const WeaponData& ball);
    explicit RewardIcon(const BlockData& block); ///< not used yet
    explicit RewardIcon(const SongData& song);
};

/// A small icon for a kind of reward, such as "gem" in "lilac".
struct RewardSign {
    const char *icon, *colour;
};
RewardSign SignOf(Reward::Kind kind);

/// Shows an item or an amount that the player owns or gets.
///
///     UIItemBase::Create<UIBaseIcon>(holder)->Show({Reward::Diamonds, 50}, 196);
class UIBaseIcon final : public UIItemBase {
public:
    Ref<Image> icon;
    Ref<BlockModel> block;
    Ref<BallModel> ballModel;
    FIELDS(icon, block, ballModel)

    void Show(const RewardIcon& data, float width = 160);
};
