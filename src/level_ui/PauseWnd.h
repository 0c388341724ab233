#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/WindowBase.h"

/// Stands over a level while it waits.
class PauseWnd final : public WindowBase<PauseWnd, WindowKind::Cover> {
public:
    Ref<Text> info;
    Ref<Button> btnContinue, btnRestart, btnBack;
    FIELDS(info, btnContinue, btnRestart, btnBack)

protected:
    void OnOpen() override;
    void OnReturnClick() override;

private:
    void Continue();
    void Restart();
    void Leave();
};
