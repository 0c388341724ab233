#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/WindowBase.h"

/// Lets the player continue, restart or leave a paused level.
class PauseWnd final : public WindowBase<PauseWnd, WindowKind::Cover> {
public:
    Ref<Text> info;
    Ref<Button> btnContinue, btnRestart, btnBack;
    FIELDS(info, btnContinue, btnRestart, btnBack)

protected:
    void OnOpen() override;
    void OnBack() override;

private:
    void Continue();
    void Restart();
    void Leave();
};
