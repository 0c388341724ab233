#pragma once
#include "engine/ui/Button.h"
#include "ui/WindowBase.h"

/// Stands over a level while it waits.
class PauseWnd final : public WindowBase<PauseWnd, WindowKind::Cover> {
public:
    Ref<Button> btnContinue, btnRestart, btnBack;
    FIELDS(btnContinue, btnRestart, btnBack)

protected:
    void OnOpen() override;
    void OnReturnClick() override;

private:
    void Continue();
    void Restart();
    void Leave();
};
