#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Touch.h"
#include "ui/WindowBase.h"

/// Shows new players how to steer. The first touch starts the level. Players who have finished the tutorial before can
/// also go home.
class GuideWnd final : public WindowBase<GuideWnd, WindowKind::Hint> {
public:
    Ref<Touch> btnGo;
    Ref<Button> btnHome;
    Ref<SceneObject> hand;
    FIELDS(btnGo, btnHome, hand)

protected:
    void OnOpen() override;
    void OnFrame() override;
    void OnBack() override;

private:
    void StartLevel();
};
