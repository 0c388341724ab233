#pragma once
#include "data/WeaponTable.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/WindowBase.h"
#include "world/BallLook.h"

/// A ring of stars that light up one after the other.
class StarRing final : public UIItemBase {
public:
    void Show(int count);
};

/// Shows a ball that the player got for a star task.
///
///     Windows::GetPropsWnd.Open(ball); // a WeaponData*
class GetPropsWnd final : public WindowBase<GetPropsWnd, WindowKind::Cover> {
public:
    Ref<Text> title, starsText, infoText;
    Ref<StarRing> stars;
    Ref<BallModel> ballModel;
    Ref<Button> btnOk;
    FIELDS(title, starsText, infoText, stars, ballModel, btnOk)

    void OnValue(WeaponData* ball);

protected:
    void OnOpen() override;
    void OnClose() override;
    void ShowSample() override;
};
