#pragma once
#include "data/WeaponTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/BallRank.h"
#include "ui/WindowBase.h"
#include "world/BallLook.h"

/// Gives the player the ball that they have earned with stars, as soon as the window opens.
class SketchRateWnd final : public WindowBase<SketchRateWnd, WindowKind::Cover> {
public:
    Ref<Text> starsText, nameText, buffText, nextText;
    Ref<BallRank> rank;
    Ref<Image> buffIcon;
    Ref<SceneObject> buff;
    Ref<BallModel> icon, nextBall;
    Ref<Button> btnEquip, btnClose;
    FIELDS(starsText, nameText, buffText, nextText, rank, buffIcon, buff, icon, nextBall, btnEquip, btnClose)

protected:
    void OnOpen() override;
    void ShowSample() override;

private:
    void Show(const WeaponData& ball, const WeaponData* next, int starsToGo);
    void Equip();

    int ballId = 0;
};
