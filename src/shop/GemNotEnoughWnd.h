#pragma once
#include "data/Reward.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "ui/WindowBase.h"
#include "world/BallLook.h"
#include "world/ShopModels.h"

/// A few diamonds are missing for something: tells how many there are, and a video brings more. Once there are enough
/// it can be bought here.
///
///     Windows::Open("GemNotEnoughWnd", Reward{.kind = Reward::Song, .id = song.SongId});
///
/// A ball without an id is the shop's surprise.
class GemNotEnoughWnd final : public WindowBase<GemNotEnoughWnd, WindowKind::Box> {
public:
    static constexpr int videoPays = 60;

    Ref<Text> title, nameText, infoText, gemText, missingText;
    Ref<Progress> owned, missing;
    Ref<BallModel> weaponObj;
    Ref<BlockModel> blockObj;
    Ref<SceneObject> weaponArea, songArea, skinArea, gemRoot;
    Ref<Image> cover;
    Ref<Button> btnAds, btnBuy, btnCancel, btnClose;
    FIELDS(title, nameText, infoText, gemText, missingText, owned, missing, weaponObj, blockObj, weaponArea, songArea,
           skinArea, gemRoot, cover, btnAds, btnBuy, btnCancel, btnClose)

    void OnValue(const Reward& what);

protected:
    void OnOpen() override;
    void ShowSample() override;

private:
    void ShowWanted();
    void ShowDiamonds();
    void Watch();
    void Buy();

    Reward wanted;
    int price = 0;
};
