#pragma once
#include "data/WeaponTable.h"
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"
#include "world/BallLook.h"

/// How long a ball that was lent still stays.
class UITryTime final : public UIItemBase {
public:
    Ref<Text> timeText;
    FIELDS(timeText)
};

/// A ball in its tile, with all that it wears.
class ComWeapon final : public UIItemBase {
public:
    Ref<BallModel> baseIcon;
    Ref<UITryTime> tryTimeObj;
    FIELDS(baseIcon, tryTimeObj)

    void Show(const WeaponData& ball);
};
