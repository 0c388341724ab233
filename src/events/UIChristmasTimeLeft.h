#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"
#include "ui/UITimeView.h"

/// The header of the festival songs: snowflakes, time left, and buttons for gifts, tasks, best runs and an explanation.
class UIChristmasTimeLeft final : public UIItemBase {
public:
    Ref<Text> countText;
    Ref<UITimeView> timeLeft;
    Ref<SceneObject> giftDot, taskDot, rankDot;
    Ref<Button> btnGifts, btnTasks, btnRank, btnInfo;
    FIELDS(countText, timeLeft, giftDot, taskDot, rankDot, btnGifts, btnTasks, btnRank, btnInfo)

protected:
    void OnCreate() override;
    void OnEnable() override { Refresh(); }

private:
    void Refresh();
};
