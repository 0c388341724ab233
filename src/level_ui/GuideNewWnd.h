#pragma once
#include "engine/ui/Touch.h"
#include "ui/WindowBase.h"

/// Pauses a level until the player touches the screen.
class GuideNewWnd final : public WindowBase<GuideNewWnd, WindowKind::Hint> {
public:
    Ref<Touch> btnGo;
    FIELDS(btnGo)

protected:
    void OnOpen() override;

private:
    void ContinueLevel();
};
