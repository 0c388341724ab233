#pragma once
#include "engine/ui/Control.h"

/// The background of a full page, which reaches the edges of the screen. Windows behind the page aren't drawn and take
/// no touches.
///
///     { "is": "SearchWnd", "children": [ { "use": "Evening" }, … ] }                    the bay at nightfall
///     { "is": "SettingWnd", "children": [ { "is": ["Backdrop", "Panel"], "fill": "sky" }, … ] }
class Backdrop final : public Control {
protected:
    void OnCreate() override;
    void OnStart() override { OnLateFrame(); }
    void OnLateFrame() override;
};
