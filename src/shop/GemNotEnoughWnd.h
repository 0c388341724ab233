#pragma once
#include "content/Collection.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "ui/BallRank.h"
#include "ui/WindowBase.h"
#include "world/BallLook.h"
#include "world/ShopModels.h"

/// Shows the details of a song, ball, block set or ornament, and all ways to get it. Players who have too few diamonds
/// can watch videos to get more.
///
///     GemNotEnoughWnd::Open({.kind = Reward::Song, .id = song.SongId});
///
/// A ball without an id is the surprise ball of the shop.
class GemNotEnoughWnd final : public WindowBase<GemNotEnoughWnd, WindowKind::Box> {
public:
    static constexpr int diamondsPerVideo = 60;

    Ref<Text> title, nameText, infoText, gemText, videoText, buffText, nextBuff, wayText;
    Ref<BallRank> rank;
    Ref<Progress> owned, missing;
    Ref<BallModel> ballModel;
    Ref<BlockModel> blockModel;
    Ref<SceneObject> ballArea, surprise, songArea, blockArea, gemRoot, bonus, diamonds;
    Ref<Image> cover, buffIcon;
    Ref<Button> btnAds, btnBuy, btnBorrow, btnCancel, btnClose;
    FIELDS(title, rank, nameText, infoText, gemText, videoText, buffText, nextBuff, wayText, owned, missing, ballModel,
           blockModel, ballArea, surprise, songArea, blockArea, gemRoot, bonus, diamonds, cover, buffIcon, btnAds,
           btnBuy, btnBorrow, btnCancel, btnClose)

    void OnValue(const Reward& what);

protected:
    void OnOpen() override;
    void ShowSample() override;

private:
    void ShowItem();
    void ShowBuff();
    void ShowWay(const Collection::Piece& piece);
    void ShowDiamonds();
    void Watch();
    void Buy();

    Reward wanted;
    int price = 0; ///< diamonds, or 0 if the item isn't for sale
};
