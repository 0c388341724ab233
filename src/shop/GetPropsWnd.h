#pragma once
#include "data/WeaponTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/WindowBase.h"
#include "world/BallLook.h"

/// As many stars as it took, around what they have brought.
class StarRing final : public UIItemBase {
public:
    void Show(int count);
};

/// A star task has brought a ball.
///
///     Windows::Open("GetPropsWnd", ball);        // a WeaponData*
class GetPropsWnd final : public WindowBase<GetPropsWnd, WindowKind::Cover> {
public:
    Ref<Text> Title, starsText, infoText;
    Ref<StarRing> stars;
    Ref<BallModel> weaponObj;
    Ref<Button> btnOk;
    FIELDS(Title, starsText, infoText, stars, weaponObj, btnOk)

    void OnValue(WeaponData* ball);

protected:
    void OnOpen() override;
    void ShowSample() override;
};
