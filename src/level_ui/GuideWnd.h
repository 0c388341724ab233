#pragma once
#include "engine/ui/Touch.h"
#include "ui/WindowBase.h"

/// Shows new players how to steer. The first touch starts the level.
class GuideWnd final : public WindowBase<GuideWnd, WindowKind::Hint> {
public:
    Ref<Touch> btnGo;
    Ref<SceneObject> hand;
    FIELDS(btnGo, hand)

protected:
    void OnOpen() override;
    void OnFrame() override;

private:
    void StartLevel();
};
