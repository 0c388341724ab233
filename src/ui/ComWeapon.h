#pragma once
#include "content/Collection.h"
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"
#include "world/BallLook.h"

/// How long something that was lent still stays. At the end it goes back, and what was used before returns.
class UITryTime final : public UIItemBase {
public:
    Ref<Text> timeText;
    FIELDS(timeText)

    /// Hidden for what is not lent.
    void Show(const Collection::Piece& piece);

protected:
    void OnFrame() override;

private:
    Calendar::Moment end;
};

/// A ball in its tile, with all that it wears.
class ComWeapon final : public UIItemBase {
public:
    Ref<BallModel> baseIcon;
    Ref<UITryTime> tryTimeObj;
    FIELDS(baseIcon, tryTimeObj)

    void Show(const WeaponData& ball);
};
