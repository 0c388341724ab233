#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"
#include "ui/UITimeView.h"

/// Heads the festival's songs: snowflakes, time left, four ways on.
class UIChristmasTimeLeft final : public UIItemBase {
public:
    Ref<Text> countText;
    Ref<UITimeView> timeLeft;
    Ref<SceneObject> giftDot, taskDot, rankDot;
    Ref<Button> btnGifts, btnTasks, btnRank, btnDesc;
    FIELDS(countText, timeLeft, giftDot, taskDot, rankDot, btnGifts, btnTasks, btnRank, btnDesc)

protected:
    void OnCreate() override;
    void OnEnable() override { Refresh(); }

private:
    void Refresh();
};
