#pragma once
#include "engine/ui/Button.h"
#include "ui/UIItemBase.h"

/// The way back that windows share: it does what the phone's back key does. They ask for it by `WinStyle`.
class UICommonReturn final : public UIItemBase {
public:
    Ref<Button> btnBack;
    FIELDS(btnBack)

protected:
    void OnCreate() override;
};
