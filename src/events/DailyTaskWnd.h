#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "events/DailyTasks.h"
#include "ui/Present.h"
#include "ui/WindowBase.h"

/// Stars that light up one after the other: three around the closed gift box, and five more once it can be opened.
class ShopStarsRoot final : public UIItemBase {
public:
    std::array<Ref<Pop>, 8> star;
    FIELDS(star)

    void Shine(bool isBoxReady = false);
    void StopShine();

private:
    std::vector<Ref<Delay>> waiting;
};

/// A task of the day, with the button for its next step.
class TaskItem final : public UIItemBase {
public:
    Ref<Text> rewardText, content, progressText;
    Ref<Progress> progress;
    Ref<SceneObject> btnClaim, running, btnVideo, btnShare, received;
    FIELDS(rewardText, content, progressText, progress, btnClaim, running, btnVideo, btnShare, received)

    void SetData(const DailyTasks::Task& task);

private:
    void WatchVideo();
};

/// Shows the tasks of the day. When all are done, the player may open the gift box.
class DailyTaskWnd final : public WindowBase<DailyTaskWnd, WindowKind::Cover> {
public:
    Ref<Present> giftBox;
    Ref<ShopStarsRoot> shine;
    Ref<SceneObject> light, ready, rows, hint, opened;
    Ref<Progress> progressFill;
    Ref<Text> progressText;
    Ref<Button> btnGiftBox, btnClose;
    FIELDS(giftBox, shine, light, ready, rows, hint, opened, progressFill, progressText, btnGiftBox, btnClose)

protected:
    void OnOpen() override;
    void ShowSample() override;

private:
    void Refresh();
    void OnClickGiftBox();
};
