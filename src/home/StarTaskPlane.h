#pragma once
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"

/// Shows the next reward for stars, and how many stars it needs. A press explains the reward.
class StarTaskPlane final : public UIItemBase {
public:
    Ref<SceneObject> Task1, Task2, Task3;
    Ref<Text> mName, StarRate;
    Ref<Progress> mStarFill;
    FIELDS(Task1, Task2, Task3, mName, StarRate, mStarFill)

    void Refresh();

protected:
    void OnCreate() override;
};
