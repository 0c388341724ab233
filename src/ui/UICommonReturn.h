#pragma once
#include "engine/ui/Button.h"
#include "ui/UIItemBase.h"

/// The back button that windows share. It does the same as the phone's back key. Windows show it with `sharedBars`.
class UICommonReturn final : public UIItemBase {
public:
    Ref<Button> btnBack;
    FIELDS(btnBack)

protected:
    void OnCreate() override;
};
