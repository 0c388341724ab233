#pragma once
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"

/// Shows the next reward for stars, and how many stars it needs. A press explains the reward.
class StarTaskPlane final : public UIItemBase {
public:
    Ref<SceneObject> taskPicture1, taskPicture2, taskPicture3;
    Ref<Text> nameText, starsText;
    Ref<Progress> starsFill;
    FIELDS(taskPicture1, taskPicture2, taskPicture3, nameText, starsText, starsFill)

    void Refresh();

protected:
    void OnCreate() override;
};
